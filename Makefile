# make run     builds and starts the example client
# make test    builds and runs all tests, under the address and undefined-behaviour sanitizers
# make bench   builds and runs the benchmarks
# Each installs the packages that are missing.

JOBS ?= $(shell nproc)

.PHONY: run test bench packages
.SILENT:

run: build/release/build.ninja
	echo "Building the example client"
	cmake --build build/release --target example_client -j $(JOBS) -- --quiet
	build/release/examples/client/example_client $(ARGS)

test: build/test/build.ninja
	echo "Building the library and its tests"
	cmake --build build/test -j $(JOBS) -- --quiet
	ctest --test-dir build/test -j $(JOBS) --output-on-failure --no-tests=error --progress

bench: build/release/build.ninja
	echo "Building the benchmarks"
	cmake --build build/release --target benchmarks -j $(JOBS) -- --quiet
	for bench in build/release/bench/*; do $$bench $(ARGS) || exit 1; done

packages:
	tools/install-packages

build/test/build.ninja: | packages
	cmake -S . -B build/test -G Ninja -DVELMO_SANITIZE=ON >/dev/null

build/release/build.ninja: | packages
	cmake -S . -B build/release -G Ninja -DCMAKE_BUILD_TYPE=Release >/dev/null

# make run      Builds and runs the example client.
# make test     Builds and runs all tests under the address and undefined-behaviour sanitizers.
# make threads  Builds and runs the test programs that use real threads under the thread sanitizer.
# make lint     Checks the formatting, then links and checks the DLL for 32-bit Windows.
# make format   Formats all sources.
# make bench    Builds and runs the benchmarks.
# Each target installs the Debian packages that it needs.

JOBS ?= $(shell nproc)
SOURCES = find app_common examples platform tools -name '*.h' -o -name '*.cpp'

# Configures and builds the CMake preset $(1). On a terminal, Ninja shows its progress in one line.
define build
cmake --preset $(1) >/dev/null
cmake --build --preset $(1) -j $(JOBS) -- $(if $(MAKE_TERMOUT),,--quiet)
endef

.PHONY: run test threads lint format bench
.SILENT:

run:
	tools/install-packages build platform
	echo "Building the example client"
	$(call build,release)
	build/release/examples/client/example_client $(ARGS)

test:
	tools/install-packages build platform test
	echo "Building the library and its tests"
	$(call build,test)
	tools/run-tests test -j $(JOBS)

# The test programs that start a thread or use Client::kRealTime.
THREAD_TESTS = internal_tests platform_channel_tests services_tests utils_diagnostics_tests utils_imaging_tests \
  utils_promotion_tests platform_base_tests platform_testing_tests platform_util_tests platform_velmosdk_tests

# The thread sanitizer can't start if the kernel randomizes too many address bits. Some containers forbid setarch.
FIXED_ADDRESSES = $(shell setarch -R true 2>/dev/null && echo setarch -R)

threads:
	tools/install-packages build platform test
	echo "Building the tests that use real threads"
	$(call build,thread) $(THREAD_TESTS)
	$(FIXED_ADDRESSES) tools/run-tests thread -j $(JOBS) -R "^($$(echo $(THREAD_TESTS) | tr ' ' '|'))$$"

lint:
	tools/install-packages build format windows
	echo "Checking the formatting"
	$(SOURCES) | xargs -P $(JOBS) -n 50 clang-format --dry-run --Werror
	echo "Linking and checking the DLL for 32-bit Windows"
	$(call build,windows)
	echo "All checks passed"

format:
	tools/install-packages format
	$(SOURCES) | xargs -P $(JOBS) -n 50 clang-format -i

bench:
	tools/install-packages build platform bench
	echo "Building the benchmarks"
	$(call build,bench)
	echo "A warning about a debug build refers to Debian's benchmark package, not to this library"
	for bench in build/bench/bench/*; do $$bench $(ARGS) || exit 1; done

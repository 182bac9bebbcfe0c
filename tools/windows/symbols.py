#!/usr/bin/python3
"""Compares the symbols in MinGW's output files with the declarations in a folder of headers.

  symbols.py imports FOLDER OBJECT... -- CLANG_FLAG...
      Writes platform.def, which lists the symbols that the objects need and the headers declare.
  symbols.py exports FOLDER IMPORT_LIBRARY -- CLANG_FLAG...
      Fails if the headers declare a function or variable that the DLL should export but does not.
"""

import re
import subprocess
import sys
from pathlib import Path

from clang.cindex import AccessSpecifier, AvailabilityKind, CursorKind, Diagnostic, Index

SCOPES = {CursorKind.NAMESPACE, CursorKind.CLASS_DECL, CursorKind.STRUCT_DECL}
SYMBOLS = {CursorKind.FUNCTION_DECL, CursorKind.CXX_METHOD, CursorKind.CONSTRUCTOR, CursorKind.DESTRUCTOR,
           CursorKind.CONVERSION_FUNCTION, CursorKind.VAR_DECL}


def run_tool(tool, arguments):
    return subprocess.check_output([f"i686-w64-mingw32-{tool}", *arguments], text=True).splitlines()


def read_symbols(files, option):
    return set(run_tool("nm", ["--format=just-symbols", option, *files]))


def parse_headers(folder, flags):
    """Returns the top-level declarations of all headers in `folder`."""
    # sockets.h has to come last, because it includes the macros of <windows.h>.
    headers = sorted(Path(folder).rglob("*.h"), key=lambda header: (header.name == "sockets.h", header))
    source = "".join(f'#include "{header}"\n' for header in headers)
    builtin_headers = subprocess.check_output(["clang++", "-print-resource-dir"], text=True).strip()
    unit = Index.create().parse("all.cpp", [*flags, "-resource-dir", builtin_headers], [("all.cpp", source)])
    errors = [str(diagnostic) for diagnostic in unit.diagnostics if diagnostic.severity >= Diagnostic.Error]
    if errors:
        sys.exit("\n".join(errors))
    return [node for node in unit.cursor.get_children() if str(node.location.file).startswith(folder)]


def walk(nodes, scopes):
    """Yields each node, and likewise the members of those whose kind is in `scopes`."""
    for node in nodes:
        yield node
        if node.kind in scopes:
            yield from walk(node.get_children(), scopes)


def full_name(node):
    parent = node.semantic_parent
    return f"{full_name(parent)}::{node.spelling}" if parent and parent.kind.is_declaration() else node.spelling


def plain_name(name):
    """Turns "vtable for ns::Box<int>" into "ns::Box"."""
    name = re.sub(r"^.* (for|thunk to) |\[abi:\w+\]", "", name)
    count = 1
    while count:
        name, count = re.subn(r"<[^<>]*>", "", name)
    return name


def write_imports(declarations, objects):
    nodes = list(walk(declarations, SCOPES | {CursorKind.CLASS_TEMPLATE}))
    # A free function has to match exactly, because the library may overload it. The rest is matched by name, because a
    # class, a member or a template can have several symbols.
    functions = {node.mangled_name for node in nodes if node.kind == CursorKind.FUNCTION_DECL}
    others = {plain_name(full_name(node)) for node in nodes if node.kind != CursorKind.FUNCTION_DECL}
    needed = sorted(read_symbols(objects, "--undefined-only") - read_symbols(objects, "--defined-only"))
    names = run_tool("c++filt", ["--no-params", *needed])
    # A .def file omits the leading underscore.
    imports = [symbol[1:] for symbol, name in zip(needed, names) if symbol in functions or plain_name(name) in others]
    Path("platform.def").write_text("\n".join(["LIBRARY platform.dll", "EXPORTS", *imports, ""]))


def is_private(node):
    return node is not None and (node.access_specifier == AccessSpecifier.PRIVATE or is_private(node.semantic_parent))


def needs_export(node):
    if node.kind not in SYMBOLS or node.get_definition() or is_private(node):
        return False
    is_deleted = node.availability == AvailabilityKind.NOT_AVAILABLE
    return not (is_deleted or node.is_default_method() or node.is_pure_virtual_method())


def check_exports(declarations, import_library):
    exported = read_symbols(import_library, "--defined-only")
    errors = [f"{node.location.file}:{node.location.line}: {full_name(node)} has no definition or lacks VELMO_EXPORT"
              for node in walk(declarations, SCOPES)
              if needs_export(node) and "__imp_" + node.mangled_name not in exported]
    if errors:
        sys.exit("\n".join(errors))


if __name__ == "__main__":
    separator = sys.argv.index("--")
    command, folder, *files = sys.argv[1:separator]
    declarations = parse_headers(folder, sys.argv[separator + 1:])
    {"imports": write_imports, "exports": check_exports}[command](declarations, files)

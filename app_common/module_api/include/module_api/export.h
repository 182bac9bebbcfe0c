#pragma once

// VELMO_EXPORT marks the classes and functions that the shared library exports. Everything else is hidden.
#if !defined(_WIN32)
#define VELMO_EXPORT __attribute__((visibility("default")))
#elif defined(velmo_module_api_EXPORTS)
#define VELMO_EXPORT __declspec(dllexport)
#else
#define VELMO_EXPORT __declspec(dllimport)
#endif

// These export an explicit instantiation of a class template. Always use both:
//
//   extern template class VELMO_TEMPLATE_DECLARATION Box<int>;  // In the header.
//   template class VELMO_TEMPLATE_DEFINITION Box<int>;          // In the source file.
//
// Microsoft's ABI needs dllexport on the definition, whereas GCC needs it on the declaration. The condition uses
// _MSC_FULL_VER because the header check of `make lint` has to undefine _MSC_VER.
#if defined(_MSC_FULL_VER) && defined(velmo_module_api_EXPORTS)
#define VELMO_TEMPLATE_DECLARATION
#define VELMO_TEMPLATE_DEFINITION VELMO_EXPORT
#else
#define VELMO_TEMPLATE_DECLARATION VELMO_EXPORT
#define VELMO_TEMPLATE_DEFINITION
#endif

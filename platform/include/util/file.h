#pragma once

#include <cstddef>
#include <cstdint>
#include <fstream>
#include <functional>
#include <ios>
#include <string>

// Path and file helpers. Folder paths that they return end with a separator, unless they are empty.

namespace util::file {

// Joins the two with exactly one separator, or returns only `name` if `folder` is empty. Keeps a trailing separator of
// `name`.
std::string MakeFilePath(const std::string& folder, const std::string& name);

// Like MakeFilePath(), but returns a folder path. `child` may have several components.
std::string MakeChildDirPath(const std::string& folder, const std::string& child);

std::string EnsureDirPathWithSlash(const std::string& folder);

// Returns "a/" for "a/b.png" and for "a/b/", and "" for "b".
std::string GetParentDir(const std::string& path);

// Splits a path into its folder, the name without extension, and the extension without its dot. Returns false and
// writes nothing if the path has no file name.
bool ParseFullPath(const std::string& path, std::string& folder, std::string& name, std::string& extension);

// Gets the file name with its extension. Returns false and writes nothing if the path has no file name.
bool GetFileFullName(const std::string& path, std::string& name);

// Returns the extension without its dot, or "" if there is none.
std::string GetFileExtName(const std::string& path);

// Creates the folder and any missing parents. Returns true if it exists afterwards.
bool EnsureDirExist(const std::string& folder);

// Also returns true for a folder.
bool IsFileExist(const std::string& path);

// Returns 0 if the file is missing, unreadable or empty.
int IsFileValid(const std::string& path);

// Returns whether the file starts like a PNG or JPEG image. Ignores its name.
bool IsImageFile(const std::string& path);

// Tries to create the file and removes it again. Leaves an existing file unchanged.
bool CanCreateFile(const std::string& path);

// Returns 0 on success. Otherwise returns an error code and sets `size` to 0.
int GetFileLength(const std::string& path, uint64_t& size);

// Returns the number of bytes read.
size_t ReadFileContent(const std::string& path, uint64_t offset, void* buffer, size_t length);

std::ifstream CreateIfStream(const std::string& path, std::ios_base::openmode mode);

// Returns false if the path is missing or is a folder.
bool RemoveFile(const std::string& path);

// Calls `visit` for every entry except "." and "..". Set `go_on` to false to stop. Does nothing if the folder is
// missing.
void EnumDir(const std::string& folder,
             const std::function<void(const std::string& name, bool is_folder, bool& go_on)>& visit);

}  // namespace util::file

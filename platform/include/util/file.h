#pragma once

#include <cstddef>
#include <cstdint>
#include <fstream>
#include <functional>
#include <ios>
#include <string>

namespace util::file {

std::string MakeFilePath(const std::string& folder,
                         const std::string& name);  // one separator between; a separator at the end of `name` stays
std::string MakeChildDirPath(const std::string& folder,
                             const std::string& child);         // folder; `child` may have several steps
std::string EnsureDirPathWithSlash(const std::string& folder);  // folder
std::string GetParentDir(const std::string& path);              // folder; "a/b.png" and "a/b/" give "a/", "b" gives ""
// Folder, name without extension, extension without dot. False and nothing written when the path names no file.
bool ParseFullPath(const std::string& path, std::string& folder, std::string& name, std::string& extension);
bool GetFileFullName(const std::string& path, std::string& name);  // with extension; false as above
std::string GetFileExtName(const std::string& path);               // without dot; "" when none

bool EnsureDirExist(const std::string& folder);  // creates all levels; true when it is there afterwards
bool MakeDir(const std::string& folder);         // the same for the last level only
bool IsFileExist(const std::string& path);       // true for folders too
int IsFileValid(const std::string& path);        // 0: missing, unreadable or empty
bool IsImageFile(const std::string& path);       // by content, not by name
bool CanCreateFile(const std::string& path);     // tries and leaves nothing behind; a file that is there stays as it is
int GetFileLength(const std::string& path, uint64_t& size);  // 0, else an error code with size 0
size_t ReadFileContent(const std::string& path, uint64_t offset, void* buffer, size_t length);  // bytes read
std::ifstream CreateIfStream(const std::string& path, std::ios_base::openmode mode);
bool RemoveFile(const std::string& path);  // false when missing or a folder

// Every entry but "." and ".."; `go_on` arrives true, false ends the walk. Nothing for a missing folder.
void EnumDir(const std::string& folder,
             const std::function<void(const std::string& name, bool is_folder, bool& go_on)>& visit);

}  // namespace util::file

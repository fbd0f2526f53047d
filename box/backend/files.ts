/*
 * Keeps a tree of files below one root folder and turns failures that a client can cause into
 * refusals. Its methods take paths that begin at "/", and `place` turns them into real ones just
 * before the disk is touched. Listings and searches go through `inside`, which hides the drafts of
 * `writeWhole`. The functions beside the class check names and contents for it and for its
 * callers.
 */
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
} from 'node:fs'
import path from 'node:path'
import { isFileName } from '@/shared/formats/file-names'
import { formatDateTime } from '@/shared/formats/times'
import type { FileList, FileListEntry } from '@/shared/wire/files'
import { isRecord } from '@/shared/wire/shape'
import { failureText } from '../controller/failure'
import { Refusal } from '../doors/refusal'
import { isDraft, writeWhole } from './write-whole'

/**
 * A kind that has no entry, such as "ALL", doesn't narrow a listing.
 */
const endings: Record<string, string | undefined> = {
  PROGRAM: '.pro',
  INSTALLATION: '.ins',
  SCRIPT: '.lua',
  OEM: '.oem',
  DRIVER: '.cam',
}

const { basename, dirname, extname } = path.posix

/** `join('/a/', '../../b/')` is "/b". */
export const join = (...parts: string[]) =>
  path.posix.resolve(path.posix.join('/', ...parts).replaceAll('\\', '/'))

/** A name may come with or without the ending of its kind. */
export const nameOf = (kind: string, name: string) => {
  // For a program "a" becomes "a.pro", and "a.pro" stays as it is.
  const ending = endings[kind] ?? ''
  return name.endsWith(ending) ? name : name + ending
}

export const damaged = (file: string) =>
  new Refusal(60001, failureText('{} is damaged', file), `${file} 已损坏`)

export const nameTaken = () => new Refusal(5105, 'The name is already used', '名称已被使用')

const LONGEST_NAME = 200 // bytes

/** A name that somebody gave to a file or folder. */
export function checkedName(name: string) {
  if (!isFileName(name))
    throw new Refusal(6010, 'The name contains characters that are not allowed', '名称包含非法字符')
  // Counts bytes, not characters: at three bytes each in UTF-8, 66 Chinese characters pass (198)
  // and 67 don't (201).
  if (Buffer.byteLength(name) > LONGEST_NAME)
    throw new Refusal(6010, 'The name is too long', '名称过长')
  return name
}

/** What a program or an installation file holds. */
export function recordOf(file: string, content: Buffer) {
  let record: unknown
  try {
    record = JSON.parse(String(content))
  } catch {
    throw damaged(file)
  }
  // Valid JSON is not enough: a bare number parses too, but has no fields to read.
  if (!isRecord(record)) throw damaged(file)
  return record
}

/** The tree of files that clients see. Its paths begin at its root, and none leads out of it. */
export class Files {
  constructor(private root: string) {
    mkdirSync(root, { recursive: true })
  }

  /**
   * `existing` comes first so that a missing file gives a refusal with a text instead of the file
   * system's own error.
   */
  read = (file: string) => readFileSync(this.place(this.existing(file)))
  readRecord = (file: string) => recordOf(file, this.read(file))
  write = (file: string, content: string | Uint8Array) => writeWhole(this.place(file), content)
  writeWithFolders(file: string, content: string | Uint8Array) {
    mkdirSync(path.dirname(this.place(file)), { recursive: true })
    this.write(file, content)
  }
  exists = (file: string) => existsSync(this.place(file))
  /**
   * False for a folder, but a missing file is refused by `read`, so callers make sure that it
   * exists.
   */
  holds = (file: string, content: Buffer) => !this.isFolder(file) && this.read(file).equals(content)
  existing(file: string) {
    if (this.exists(file)) return file
    throw new Refusal(60001, failureText('{} does not exist', file), `${file} 不存在`)
  }
  /**
   * Makes one level only; the parent folder must be there already.
   */
  makeFolder(folder: string) {
    this.refuseTaken(folder)
    mkdirSync(this.place(folder))
  }

  get isEmpty() {
    // Drafts don't count, as `inside` leaves them out.
    return this.inside('/').length === 0
  }

  /** In the top folder. */
  freeName(name: string, kind: string, isFree = (file: string) => !this.exists(file)) {
    // Tries the bare name first, then numbers from 1: "Untitled.ins", "Untitled1.ins",
    // "Untitled2.ins". A caller's own `isFree` can rule out more than existing files.
    for (let number = 0; ; number++) {
      const file = join(nameOf(kind, number ? `${name}${number}` : name))
      if (isFree(file)) return file
    }
  }

  list(place: string, kind: string): FileList {
    // Drops a trailing slash, so "/cell/" becomes "/cell" and the comparison with "/" below holds.
    const folder = join(place)
    if (!this.isFolder(folder)) throw new Refusal(6001, 'The folder does not exist', '文件夹不存在')
    const ending = endings[kind] ?? ''
    return {
      fileList: this.inside(folder)
        .map((file) => this.entry(file))
        .filter(({ name, isDirectory }) => isDirectory || name.endsWith(ending)),
      location: asFolder(folder),
      parentDir: folder === '/' ? null : asFolder(dirname(folder)),
    }
  }

  /** What lies under a path, itself included, without the folders. */
  filesUnder = (file: string): string[] =>
    this.isFolder(file) ? this.inside(file).flatMap(this.filesUnder) : [file]

  /** The programs and installations that name a file. */
  referencesTo(file: string) {
    // Searches the raw text for the quoted path, with and without its leading slash. Nothing is
    // parsed, so a damaged program doesn't stop the search.
    const names = [`"${file}"`, `"${file.slice(1)}"`]
    return this.filesUnder('/')
      .filter((other) => other !== file && /\.(pro|ins)$/.test(other))
      .filter((other) => names.some((name) => this.read(other).includes(name)))
  }

  move(from: string, to: string) {
    // Must come before the rename, which would silently replace a file at the target.
    this.refuseTaken(to)
    renameSync(this.place(this.existing(from)), this.place(to))
  }

  delete(file: string) {
    if (file === '/') throw new Refusal(6002, 'The top folder stays', '不能删除根目录')
    rmSync(this.place(this.existing(file)), { recursive: true })
  }

  empty() {
    // Deletes entry by entry, because `delete` refuses the top folder, which stays.
    for (const file of this.inside('/')) this.delete(file)
  }

  sizeOf = (file: string) => statSync(this.place(file)).size

  /**
   * `join` has to resolve the dots before the root is put in front: "/../secret" becomes "/secret"
   * and then lies in the root. Joined directly, the dots would climb out of it.
   */
  private place = (file: string) => path.join(this.root, join(file))
  /**
   * Asks for existence first, since `statSync` throws for a missing path.
   */
  private isFolder = (file: string) => this.exists(file) && statSync(this.place(file)).isDirectory()
  /**
   * Gives paths from the root instead of bare names, so that they can be passed straight to the
   * other methods.
   */
  private inside = (folder: string) =>
    readdirSync(this.place(folder))
      .filter((name) => !isDraft(name))
      .map((name) => join(folder, name))

  private refuseTaken(file: string) {
    if (this.exists(file)) throw nameTaken()
  }

  private entry(file: string): FileListEntry {
    const { size, mtime } = statSync(this.place(file))
    const isDirectory = this.isFolder(file)
    return {
      name: basename(file),
      path: file,
      isDirectory,
      type: isDirectory ? 'Folder' : extname(file).slice(1),
      size: sizeText(size),
      lastDate: formatDateTime(mtime),
    }
  }
}

const asFolder = (folder: string) => (folder === '/' ? folder : `${folder}/`)

export function sizeText(bytes: number) {
  // Zero stays 0, as its logarithm is minus infinity. Each 10 powers of two are one unit: 1536
  // gives 10.58 / 10, hence 1 and "1.5 KiB". Beyond TiB the unit stays and the number grows.
  const power = bytes && Math.min(4, Math.floor(Math.log2(bytes) / 10))
  const unit = ['bytes', 'KiB', 'MiB', 'GiB', 'TiB'][power]
  return `${Math.round((bytes / 1024 ** power) * 10) / 10} ${unit}`
}

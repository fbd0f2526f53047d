import type { Owner } from '@/kit/owner'
import type { FileRef } from '@/program/session'
import type { FileListEntry } from '@/shared/wire/files'
import type { FileKind } from './kinds'

/** What the file manager is opened for. */
export interface FileTask<Result = unknown> {
  kind: FileKind
  /** With what the file manager goes. Not set: with the mode in which files may be changed. */
  owner?: Owner
  /** The operator chooses a file, names one, chooses a folder, or only looks around. */
  wants: 'file' | 'name' | 'folder' | 'nothing'
  /** The name to begin with. */
  name?: string
  /** Tops of what may be browsed: their names, and what the box calls them. */
  roots?: Record<string, string>
  isBackgroundScript?: boolean
  /**
   * Does the work while the file manager is open: it closes with a result, and stays open without one. `entry`: of a
   * chosen file. `signal` ends when the operator doesn't wait for it: what comes later must change nothing.
   */
  use?(
    file: FileRef,
    entry?: FileListEntry,
    signal?: AbortSignal,
  ): Promise<Result | undefined | false>
}

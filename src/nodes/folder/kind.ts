/*
 * Defines the folder, a named group of steps.
 */
import { text } from '@/program/model/fields'
import { kind } from '@/program/model/kind'

export default kind({
  type: { tree: 'FolderNode', document: 'Folder' },
  icon: 'folder',
  tile: { tab: 'basic', order: 14, label: 'Folder' },
  fields: { folder_name: text('', { first: ({ t }) => t('Folder') }) },
  place: { holds: 'steps' },
  // An empty name shows the translated word instead, yet the field is still required.
  title: (v, { t }) => v.folder_name || t('Folder'),
  needs: () => ['folder_name'],
})

import { key } from './key'

/** The layout. */
export const settings = {
  theme: key('#1890ff'),
  showSettings: key(false),
  tagsView: key(false),
  fixedHeader: key(false),
  sidebarLogo: key(false),
}

import type { Panel, Section } from '@/shell/panels/panels'

export const sections: Section[] = [
  { value: 'Factory', caption: 'Factory' },
  { value: 'Configuration', caption: 'Configuration' },
]

const rows: Omit<Panel, 'value'>[] = [
  {
    section: 'Factory',
    caption: 'Device information',
    icon: 'info',
    component: () => import('./device/DeviceInformation.vue'),
  },
  {
    section: 'Factory',
    caption: 'OEM',
    icon: 'package',
    component: () => import('./Oem.vue'),
  },
  {
    section: 'Configuration',
    caption: 'Edit Configuration',
    icon: 'edit',
    component: () => import('./EditConfiguration.vue'),
  },
  {
    section: 'Configuration',
    caption: 'Customization',
    icon: 'settings',
    component: () => import('./Customization.vue'),
  },
  {
    section: 'Configuration',
    caption: 'SqlBrowser',
    icon: 'list',
    component: () => import('./SqlBrowser.vue'),
  },
]

export const panels: Panel[] = rows.map((row) => ({ ...row, value: row.caption }))

import { subject } from '../../subject'

declare module '../../subject' {
  interface Ports {
    appStore: { 'GET /sysConfig/getUploadStatus': () => boolean }
  }
}

/** The service that installs and runs plug-ins. */
export default subject({
  ports: () => ({
    appStore: {
      routes: { 'GET /sysConfig/getUploadStatus': () => true },
      envelope: ({ code, message, data }) => ({ code, message, data }),
    },
  }),
})

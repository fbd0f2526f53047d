// What holds as long as the host says nothing else, see `src/store/web-config.ts`.
window.webConfig = {
  sdkType: 'jsSdk',
  showIpDialog: ['list', 'input'],
  htmlSource: 'webview',
  backendFailedDialogMode: 'onlyH5',
  copyright: '© %1 VuroStudio',
  makerSite: '',
}

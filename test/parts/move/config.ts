// Sets the global webConfig; the page imports this ahead of the application's start module, which
// therefore finds it in place.
globalThis.webConfig = { sdkType: 'jsSdk', showIpDialog: ['list', 'input'], htmlSource: 'webview' }

// A host gives its own values in the address of the page: ?webConfig={"sdkType":"nativeSdk"}, URI-encoded twice.
{
  const given = new URLSearchParams(location.search).get('webConfig')
  try {
    if (given) window.webConfig = { ...window.webConfig, ...JSON.parse(decodeURIComponent(given)) }
    else console.warn('url中webConfig 不存在，使用本地默认配置')
  } catch (error) {
    console.error(error)
    alert('webConfig解析失败')
  }
  console.log('项目运行时配置数据:', { ...window.webConfig, controllerLogin: undefined })
}

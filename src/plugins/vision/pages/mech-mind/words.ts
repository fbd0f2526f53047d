/** The maker's own words, which are the same in every language. */
export const WORDS = {
  heading: '开始使用 MM 视觉插件',
  linkFirst: '请先连接 MM 相机',
  linked: '已连接',
  linkFailed: '连接失败',
  pose: '位姿',
  noPicture: '未获取到图片信息',
  noPose: '未获取到位姿信息',
}

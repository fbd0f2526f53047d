/*
 * Translates the plug-in panel's texts, keyed by their English wording and listed as Chinese,
 * Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * The restart row has a fifth entry, English again but with the full stop that its key lacks. `%1`
 * must survive in each translation.
 */
const pluginPanel = {
  SkillPlugin: ['工艺插件', 'スキルプラグイン', '스킬 플러그인', 'Технологический'],
  'Enabling or disabling the plugin requires a restart of the robot to take effect': [
    '启用或禁用插件后，需重启机器人才能生效',
    'プラグインの有効化や無効化は、ロボットの再起動後に反映されます',
    '플러그인 사용 여부는 로봇을 다시 시작한 후에 적용됩니다',
    'Включение и отключение плагина вступает в силу после перезапуска робота',
    'Enabling or disabling the plugin requires a restart of the robot to take effect.',
  ],
  'Cannot enable NormalPlugin. SkillPlugin %1 is currently enabled.': [
    '无法启用普通插件，当前已启用工艺插件 %1。',
    'スキルプラグイン%1が有効なため、通常のプラグインは有効にできません。',
    '스킬 플러그인 %1이(가) 사용 중이어서 일반 플러그인을 사용할 수 없습니다.',
    'Нельзя включить обычный плагин: включен технологический плагин %1.',
  ],
} satisfies Record<string, Row>

export default pluginPanel
declare global {
  interface TextFiles {
    pluginPanel: typeof pluginPanel
  }
}

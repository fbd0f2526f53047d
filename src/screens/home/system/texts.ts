/*
 * Holds translations for texts of the home screen, keyed by the string that the code passes to
 * `t`. The keys reach the type system through the global `TextFiles` interface.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to match the string in the call to the character, spaces included: `aboutLines` puts
 * the date right behind 'Build On ', so the space at its end keeps the two apart. `%1` marks where
 * a value goes and has to stay in each translation.
 */
const system = {
  'Port：': ['端口：', 'ポート:', '포트:', 'Порт:', 'Port:'],
  'menu.Set': ['设置', '設定', '설정', 'Настройки'],
  Document: ['文件', 'ファイル', '파일', 'Файлы'],

  'Confirm to disconnect?': [
    '确认断开连接？',
    '接続を切断しますか？',
    '연결을 끊으시겠습니까?',
    'Отключиться?',
  ],
  'The controller is currently connected successfully. You will not be able to continue operations after disconnecting.':
    [
      '控制器当前已成功连接，断开后将无法继续操作。',
      'コントローラーは現在接続されています。切断すると操作を続けられません。',
      '컨트롤러가 현재 연결되어 있습니다. 연결을 끊으면 작업을 계속할 수 없습니다.',
      'Контроллер сейчас подключен. После отключения продолжить работу нельзя.',
    ],

  // Turning the control box off
  'Are you sure to restart/shutdown? Existing programs and configurations will not be saved.': [
    '确定要重启/关机吗？现有的程序和配置将不会被保存。',
    '再起動またはシャットダウンしますか？現在のプログラムと構成は保存されません。',
    '시스템을 다시 시작하거나 종료하시겠습니까? 현재 프로그램과 구성은 저장되지 않습니다.',
    'Перезапустить или выключить? Текущие программы и конфигурации не будут сохранены.',
  ],

  // Versions
  'App Version:': ['应用版本：', 'アプリのバージョン:', '앱 버전:', 'Версия приложения:'],
  'Control Version:': [
    '控制器版本：',
    'コントローラーのバージョン:',
    '컨트롤러 버전:',
    'Версия контроллера:',
  ],
  'SDK Interface Version:': [
    'SDK 接口版本：',
    'SDKインターフェースのバージョン:',
    'SDK 인터페이스 버전:',
    'Версия интерфейса SDK:',
  ],
  'OPS Version: %1': ['OPS 版本：%1', 'OPSのバージョン：%1', 'OPS 버전: %1', 'Версия OPS: %1'],
  'OEM Version:': ['OEM 版本：', 'OEMのバージョン:', 'OEM 버전:', 'Версия OEM:'],
  'Build On ': ['构建于 ', 'ビルド日時 ', '빌드 일시 ', 'сборка от '],
  'Control Build On ': [
    '控制器构建于 ',
    'コントローラーのビルド日時 ',
    '컨트롤러 빌드 일시 ',
    'Контроллер, сборка от ',
  ],
} satisfies Record<string, Row>

export default system
/**
 * `satisfies` checks the rows but keeps the exact keys, so `typeof system` contributes just these.
 */
declare global {
  interface TextFiles {
    system: typeof system
  }
}

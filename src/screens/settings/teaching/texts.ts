/*
 * Holds the translations for the choice of teaching method, mostly the lines from which
 * `switchQuestion` builds its text. Each row runs Chinese, Japanese, Korean, Russian under its
 * English key, and the global declaration at the end makes the keys known to the type checker.
 */
import type { Row } from '@/texts/rows'

/**
 * Numbers and dashes such as '1)' and '-' are part of both key and translation, since
 * `switchQuestion` joins the lines without numbering them. A line that moves within the question
 * therefore needs its number changed in the key, in the four translations and in the call to `t`.
 * Indentation is not part of a row; `indented` adds it after the translation. The two rows that
 * start with '2) Install' are alternatives, of which `hidesLogo` picks one, so both keep the same
 * number.
 */
const teachPendantPanel = {
  'Each teaching method needs its own equipment': [
    '每种示教方式需要各自的设备',
    'ティーチング方式ごとに専用の機器が必要です',
    '티칭 방식마다 별도의 장비가 필요합니다',
    'Для каждого способа обучения нужно свое оборудование',
  ],
  'You can exit this application and continue operating with the wired teach pendant': [
    '您可以退出本应用，使用有线示教器继续操作',
    'このアプリを終了し、有線ティーチペンダントで操作を続けられます',
    '이 앱을 종료하고 유선 티치펜던트로 계속 조작할 수 있습니다',
    'Можно закрыть это приложение и продолжить работу с проводным пультом обучения',
  ],
  'Switch to Wired Teaching?': [
    '切换到有线示教？',
    '有線ティーチングに切り替えますか？',
    '유선 티칭으로 전환하시겠습니까?',
    'Перейти на проводное обучение?',
  ],
  "1. You can't use the wireless teaching anymore, but can switch back anytime.": [
    '1. 切换后将无法使用无线示教，但可以随时切换回来。',
    '1. 無線ティーチングは使えなくなりますが、いつでも元に戻せます。',
    '1. 무선 티칭을 더 이상 사용할 수 없지만 언제든지 되돌릴 수 있습니다.',
    '1. Беспроводное обучение станет недоступно, но к нему можно вернуться в любое время.',
  ],
  '2. Before switching, make sure you have:': [
    '2. 切换前，请确认已做好以下准备：',
    '2. 切り替える前に、次の準備を確認してください:',
    '2. 전환하기 전에 다음을 확인해 주세요:',
    '2. Перед переключением проверьте:',
  ],
  '1) Pad specs:': [
    '1) 平板配置：',
    '1) タブレットの仕様:',
    '1) 태블릿 사양:',
    '1) Требования к планшету:',
  ],
  '- Android 10.0+': [
    '- Android 10.0 及以上',
    '- Android 10.0以降',
    '- Android 10.0 이상',
    '- Android 10.0 или новее',
  ],
  '- Screen 1280 x 800 or larger': [
    '- 屏幕 1280 x 800 及以上',
    '- 画面1280 x 800以上',
    '- 화면 1280 x 800 이상',
    '- Экран не меньше 1280 x 800',
  ],
  '- Over 10 inches recommended': [
    '- 建议 10 英寸以上',
    '- 10インチ以上を推奨',
    '- 10인치 이상 권장',
    '- Рекомендуется больше 10 дюймов',
  ],
  '2) Install teachpendant software to your pad': [
    '2) 在平板上安装示教器软件',
    '2) タブレットにティーチペンダントソフトウェアをインストールする',
    '2) 태블릿에 티치펜던트 소프트웨어 설치',
    '2) Установите на планшет ПО пульта обучения',
  ],
  '2) Install VuroStudio to your pad': [
    '2) 在平板上安装 VuroStudio',
    '2) タブレットにVuroStudioをインストールする',
    '2) 태블릿에 VuroStudio 설치',
    '2) Установите на планшет VuroStudio',
  ],
  '1) Connect the wired teach pendant to the robot controller': [
    '1) 将有线示教器连接到机器人控制器',
    '1) 有線ティーチペンダントをロボットコントローラーに接続する',
    '1) 유선 티치펜던트를 로봇 컨트롤러에 연결',
    '1) Подключите проводной пульт обучения к контроллеру робота',
  ],
} satisfies Record<string, Row>

export default teachPendantPanel
declare global {
  interface TextFiles {
    teachPendantPanel: typeof teachPendantPanel
  }
}

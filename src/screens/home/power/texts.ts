/*
 * Holds the wording of the power panel: its warnings, the hints of its orders and the captions for
 * the payload. Each English key leads to its Chinese, Japanese, Korean and Russian text, in that
 * order. use-power-panel.ts names many of these keys as tips and hints, and its `faces` decide
 * which of them are shown in which robot mode.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to match its use letter for letter, spaces and full stops included. Whoever rewords
 * the English here must change the same string in use-power-panel.ts, while a translation can be
 * changed on its own as long as its place in the row stays the same.
 */
const power = {
  // What to heed
  'Confirm if Configure and Payload are correct and press the ON button to start.': [
    '请确认配置和有效负载正确，然后点击上电按钮启动。',
    '構成とペイロードが正しいことを確認し、「電源オン」を押して起動してください。',
    '구성과 페이로드가 올바른지 확인한 후 "전원 켜기"를 눌러 시작하세요.',
    'Проверьте конфигурацию и полезную нагрузку, затем включите питание.',
  ],
  'Active Payload is used to temporarily overwrite the Configure Payload.': [
    '激活的有效负载用于临时覆盖配置中的有效负载。',
    '使用ペイロードは、構成のペイロードを一時的に上書きします。',
    '활성 페이로드는 구성의 페이로드를 임시로 대체합니다.',
    'Активная нагрузка временно заменяет заданную в конфигурации.',
  ],
  'The control box could not say what the robot carries. Choose the payload.': [
    '控制柜无法告知机器人当前的有效负载。请选择有效负载。',
    'コントロールボックスからロボットの現在のペイロードを取得できませんでした。ペイロードを選択してください。',
    '컨트롤 박스에서 로봇의 현재 페이로드를 확인할 수 없습니다. 페이로드를 선택하세요.',
    'Шкаф управления не сообщил текущую нагрузку робота. Выберите полезную нагрузку.',
  ],
  'Warning! Stand clear of the robot when starting it!': [
    '警告！启动机器人时请与其保持距离！',
    '警告！起動するときはロボットから離れてください！',
    '경고! 로봇을 시동할 때는 로봇과 안전거리를 유지하세요!',
    'Внимание! При запуске держитесь на расстоянии от робота!',
  ],
  'Please keep a distance from the robot after it starts!': [
    '机器人启动后，请与其保持距离！',
    '起動後はロボットに近づかないでください！',
    '로봇이 시동된 후에는 안전거리를 유지하세요!',
    'После запуска держитесь на расстоянии от робота!',
  ],
  'Simulation mode is active.Turn it off before proceeding.': [
    '当前为仿真模式，请先关闭再继续操作。',
    'シミュレーションモードです。続行する前にオフにしてください。',
    '시뮬레이션 모드입니다. 계속하기 전에 꺼 주세요.',
    'Включен режим симуляции. Сначала выключите его.',
  ],

  // Orders
  'Click here to power on, you need to confirm the payload before powering up, and you can start the robot after success.':
    [
      '点击此处上电。上电前需要确认有效负载，成功后即可启动机器人。',
      'ここを押すと電源が入ります。事前にペイロードを確認してください。電源が入ると、ロボットを起動できます。',
      '여기를 눌러 전원을 켭니다. 먼저 페이로드를 확인해야 하며, 성공하면 로봇을 시동할 수 있습니다.',
      'Нажмите, чтобы включить питание. Сначала подтвердите нагрузку, затем можно запустить робота.',
    ],
  'Click here to release the brakes and run the robot.': [
    '点击此处释放刹车并运行机器人。',
    'ここを押すとブレーキが解放され、ロボットが動作可能になります。',
    '여기를 눌러 브레이크를 해제하고 로봇을 작동시킵니다.',
    'Нажмите, чтобы отпустить тормоза и запустить робота.',
  ],
  'Click here to power off.': [
    '点击此处关闭电源。',
    'ここを押すと電源が切れます。',
    '여기를 눌러 전원을 끕니다.',
    'Нажмите, чтобы отключить питание.',
  ],

  // Payload
  'Active Payload:': [
    '激活的有效负载：',
    '使用ペイロード:',
    '활성 페이로드:',
    'Активная нагрузка:',
  ],
  'Payload:': ['有效负载：', 'ペイロード:', '페이로드:', 'Нагрузка:'],
} satisfies Record<string, Row>

export default power
/**
 * Joins these keys to the ones that other text files add to the same global interface. The import
 * and export above make this file a module, without which `declare global` isn't allowed.
 */
declare global {
  interface TextFiles {
    power: typeof power
  }
}

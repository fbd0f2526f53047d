/*
 * Holds the Until's texts in four languages beside the English. The English text is the key, and
 * its row gives Chinese, Japanese, Korean and Russian in that order, so a translation is known by
 * its position alone. The table is the default export, and the global declaration at the end gives
 * its type to `TextFiles`. A new text needs only a new row, as the type is read from the constant.
 */
import type { Row } from '@/texts/rows'

/**
 * Object keys match as whole strings, so capitals, spaces and punctuation count. `Tool Contact`
 * and `tool contact` are separate rows, and so are `I/O Input` and `IO Input`, or the two long
 * sentences about script code that differ by one word. Editing the English of a key makes it a
 * different key, and code that asks for the old wording no longer finds this row. The row on
 * detecting contact at speed has a fifth string, an English wording, which has to stay behind the
 * four translations.
 */
const untilNode = {
  'Move back when Contact': ['接触时回退', '接触時に後退', '접촉 시 후퇴', 'Отойти при касании'],
  'Distance from Contact': [
    '距接触点的距离',
    '接触点からの距離',
    '접촉점으로부터의 거리',
    'Расстояние от касания',
  ],
  'Robot stop': ['机器人停止', 'ロボット停止', '로봇 정지', 'Остановка робота'],
  Contact: ['接触', '接触', '접촉', 'Касание'],
  'Use shared acceleration': [
    '使用共享加速度',
    '共通の加速度を使用',
    '공유 가속도 사용',
    'Общее ускорение',
  ],
  'Use custom acceleration:': [
    '使用自定义加速度：',
    '個別の加速度を使用:',
    '사용자 정의 가속도 사용:',
    'Свое ускорение:',
  ],
  'Using expression': ['使用表达式', '式を使用', '수식 사용', 'По выражению'],
  'Fixed distance': ['固定距离', '固定距離', '고정 거리', 'Заданное расстояние'],
  'Specify the stop condition': [
    '指定停止条件',
    '停止条件を指定します',
    '정지 조건을 지정하세요',
    'Укажите условие остановки',
  ],
  'Enter the Until text that will be executed as script code by Controller. If an Action is added this will be executed when the Until condition is reached.':
    [
      '输入将由控制器作为脚本代码执行的条件。如果添加了动作，将在满足条件时执行。',
      'コントローラーがスクリプトとして実行する条件を入力します。動作を追加すると、条件の成立時に実行されます。',
      '컨트롤러가 스크립트 코드로 실행할 조건을 입력하세요. 동작을 추가하면 조건이 충족될 때 실행됩니다.',
      'Введите условие, которое контроллер выполнит как скрипт. Добавленное действие выполняется, когда условие наступит.',
    ],
  'Enter the Until text that will be executed as script code by VURO Controller. If an Action is added this will be executed when the Until condition is reached.':
    [
      '输入将由 VURO 控制器作为脚本代码执行的条件。如果添加了动作，将在满足条件时执行。',
      'VUROコントローラーがスクリプトとして実行する条件を入力します。動作を追加すると、条件の成立時に実行されます。',
      'VURO 컨트롤러가 스크립트 코드로 실행할 조건을 입력하세요. 동작을 추가하면 조건이 충족될 때 실행됩니다.',
      'Введите условие, которое контроллер VURO выполнит как скрипт. Добавленное действие выполняется, когда условие наступит.',
    ],
  'The robot will move in the current direction until the tool detects the "Contact", then immediately stops with the defined acceleration.':
    [
      '机器人将沿当前方向运动，直到工具检测到“接触”，然后立即以设定的加速度停止。',
      'ツールが「接触」を検出するまで現在の方向に移動し、設定した加速度で直ちに停止します。',
      '툴이 "접촉"을 감지할 때까지 현재 방향으로 이동한 후 설정된 가속도로 즉시 정지합니다.',
      'Робот движется в текущем направлении, пока инструмент не обнаружит касание, и сразу тормозит с заданным ускорением.',
    ],
  'Tool speed less than 100m/s is recommended to detect the "Contact".Higher speeds may trigger a Protective Stop.':
    [
      '检测“接触”时，建议工具速度低于 100 mm/s。更高的速度可能触发防护停止。',
      '「接触」の検出には100 mm/s未満のツール速度を推奨します。それ以上では保護停止することがあります。',
      '"접촉"을 감지하려면 100 mm/s 미만의 툴 속도를 권장합니다. 더 빠르면 보호 정지가 발생할 수 있습니다.',
      'Для обнаружения касания рекомендуется скорость инструмента ниже 100 мм/с. Более высокая скорость может вызвать защитную остановку.',
      'Tool speed less than 100 mm/s is recommended to detect the "Contact". Higher speeds may trigger a Protective Stop.',
    ],
  'Please select what should trigger robot Until stop; If an Action is added this will be executed when the Until condition is reached':
    [
      '请选择使机器人停止的条件；如果添加了动作，将在满足条件时执行',
      'ロボットを停止させる条件を選択してください。動作を追加すると、条件の成立時に実行されます',
      '로봇을 정지시킬 조건을 선택하세요. 동작을 추가하면 조건이 충족될 때 실행됩니다',
      'Выберите, что остановит робота. Добавленное действие выполняется, когда условие наступит',
    ],
  'The robot will move Until the distance is reached. If an Action is added this will be executed when the Until condition is reached':
    [
      '机器人将运动直到达到该距离。如果添加了动作，将在满足条件时执行',
      '指定した距離に達するまで移動します。動作を追加すると、条件の成立時に実行されます',
      '로봇이 해당 거리에 도달할 때까지 이동합니다. 동작을 추가하면 조건이 충족될 때 실행됩니다',
      'Робот движется, пока не пройдет расстояние. Добавленное действие выполняется, когда условие наступит',
    ],
  'If the Waypoint is reached, the robot will perform the action': [
    '到达路点后，机器人将执行该动作',
    'ウェイポイントに到達すると、動作を実行します',
    '웨이포인트에 도달하면 로봇이 동작을 수행합니다',
    'Достигнув точки пути, робот выполнит действие',
  ],
  'The robot will move in the selected direction Until the stop condition is reached': [
    '机器人将沿所选方向运动，直到满足停止条件',
    '停止条件が成立するまで、選択した方向に移動します',
    '정지 조건이 충족될 때까지 로봇이 선택한 방향으로 이동합니다',
    'Робот движется в выбранном направлении, пока не наступит условие остановки',
  ],
  'Tool speed less than 3.9 in/s is recommended to detect a contact': [
    '检测接触时，建议工具速度低于 3.9 in/s',
    '接触の検出には3.9 in/s未満のツール速度を推奨します',
    '접촉을 감지하려면 3.9 in/s 미만의 툴 속도를 권장합니다',
    'Для обнаружения касания рекомендуется скорость инструмента ниже 3,9 дюйм/с',
  ],
  expression: ['表达式', '式', '수식', 'выражение'],
  'I/O Input': ['I/O 输入', 'I/O入力', 'I/O 입력', 'Вход I/O'],
  'IO Input': ['IO 输入', 'IO入力', 'IO 입력', 'вход IO'],
  'Tool Contact': ['工具接触', 'ツール接触', '툴 접촉', 'Касание'],
  'tool contact': ['工具接触', 'ツール接触', '툴 접촉', 'касание'],
  distance: ['距离', '距離', '거리', 'расстояние'],
  'Reached Waypoint': ['到达路点', 'ウェイポイント到達', '웨이포인트 도달', 'Точка достигнута'],
  'Until Digital Input': ['直到数字输入', 'デジタル入力まで', '디지털 입력까지', 'Цифровой вход'],
  DI: ['数字输入', 'DI', 'DI', 'DI'],
  'Until Analog Input': [
    '直到模拟输入',
    'アナログ入力まで',
    '아날로그 입력까지',
    'Аналоговый вход',
  ],
  AI: ['模拟输入', 'AI', 'AI', 'AI'],
} satisfies Record<string, Row>

export default untilNode
/**
 * TypeScript allows `declare global` only in a module. The import and the export above make this
 * file one, so the block can't be moved into a file that has neither.
 */
declare global {
  interface TextFiles {
    /**
     * `satisfies` checks the rows but leaves the literal keys in the constant's type, and `typeof`
     * passes them on. Annotating the constant as `Record<string, Row>` would widen them to any
     * string, and a mistyped key would then go unnoticed by the type checker.
     */
    untilNode: typeof untilNode
  }
}

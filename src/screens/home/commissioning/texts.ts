/*
 * Holds the translations for the steps that record serial numbers and for the messages around
 * them. A row lists Chinese, Japanese, Korean and Russian in this order; a fifth entry gives the
 * English text where the key itself is Chinese. Code finds a row by its exact key, so odd spacing
 * such as the blank before the question mark in "Do you still want to next ?" must stay the same
 * here and in use-numbers.ts.
 */
import type { Row } from '@/texts/rows'

/**
 * `satisfies` checks the shape of the rows but keeps the literal keys, which a type annotation of
 * Record<string, Row> would widen to any string.
 */
const commissioning = {
  // Steps
  RobotArm: ['机械臂', 'ロボットアーム', '로봇암', 'Манипулятор'],
  DeviceInfo: ['设备信息', '機器情報', '장치 정보', 'Устройства'],
  Final: ['结束', '終了', '마침', 'Завершение'],

  // Serial numbers
  'Robot Series': ['机械臂系列', 'ロボットシリーズ', '로봇 시리즈', 'Серия робота'],
  未知类型: ['未知类型', '不明な型式', '알 수 없는 모델', 'Неизвестный тип', 'Unknown type'],
  'Please enter the robot serial number': [
    '请输入机械臂序列号',
    'ロボットのシリアル番号を入力してください',
    '로봇 시리얼 넘버를 입력해 주세요',
    'Введите серийный номер робота',
  ],
  'Please enter the control-box serial number': [
    '请输入控制柜序列号',
    'コントロールボックスのシリアル番号を入力してください',
    '컨트롤 박스 시리얼 넘버를 입력해 주세요',
    'Введите серийный номер шкафа управления',
  ],
  image: ['图', '図', '그림', 'рис.'],
  or: ['或', 'または', '또는', 'или'],
  'Control-box name': [
    '控制柜名称',
    'コントロールボックスの名前',
    '컨트롤 박스 명칭',
    'Имя шкафа управления',
  ],
  'The current serial number is not valid. Do you still want to next ?': [
    '当前序列号无效，是否仍要继续下一步？',
    'このシリアル番号は無効です。それでも次へ進みますか？',
    '현재 시리얼 넘버가 유효하지 않습니다. 그래도 다음으로 진행하시겠습니까?',
    'Серийный номер недействителен. Все равно продолжить?',
  ],
  'The serial number cannot be duplicated.': [
    '序列号不能重复。',
    'シリアル番号は重複できません。',
    '시리얼 넘버는 중복될 수 없습니다.',
    'Серийные номера не должны совпадать.',
  ],

  // Recording them
  'These new devices will be insert:': [
    '将插入以下新设备：',
    '次の機器を登録します:',
    '다음 새 장치를 등록합니다:',
    'Будут добавлены новые устройства:',
  ],
  DeviceSerial: ['设备序列号', 'シリアル番号', '시리얼 넘버', 'Серийный номер'],
  'Click to confirm': ['点击确认', 'タップして確定', '눌러서 확인', 'Нажмите для подтверждения'],
  'Insert Device': ['插入设备', '機器を登録', '장치 등록', 'Добавить'],
  'Successfully recorded serial number.': [
    '序列号录入成功。',
    'シリアル番号を登録しました。',
    '시리얼 넘버를 등록했습니다.',
    'Серийный номер записан.',
  ],
  'Serial number recording failed.': [
    '序列号录入失败。',
    'シリアル番号を登録できませんでした。',
    '시리얼 넘버를 등록하지 못했습니다.',
    'Не удалось записать серийный номер.',
  ],

  // The end
  'Now you can click [Finish] to exit wizard .': [
    '现在您可以点击【完成】退出向导。',
    '「完了」をタップするとウィザードを終了します。',
    '이제 "완료"를 눌러 마법사를 마칠 수 있습니다.',
    'Нажмите «Готово», чтобы закрыть мастер.',
  ],
  'ADD device ': ['添加设备 ', '機器の追加 ', '장치 추가 ', 'Устройство '],
  'commissioning.success': ['成功', '成功', '성공', 'добавлено'],
  'Successfully created new default configuration!': [
    '已成功创建新的默认配置！',
    '新しいデフォルトの構成を作成しました。',
    '새 기본 구성을 만들었습니다!',
    'Создана новая конфигурация по умолчанию!',
  ],
  'Wizard Complete': ['向导完成', 'ウィザード完了', '마법사 완료', 'Мастер завершен'],
  'Successfully written serial number. Please manually restart the system.': [
    '序列号写入成功，请手动重启系统。',
    'シリアル番号を書き込みました。システムを再起動してください。',
    '시리얼 넘버를 기록했습니다. 시스템을 수동으로 다시 시작해 주세요.',
    'Серийный номер записан. Перезапустите систему вручную.',
  ],
} satisfies Record<string, Row>

export default commissioning
/**
 * Merges this table into the global TextFiles interface, next to what the other text files add
 * under names of their own. The type is taken from the constant, so a new or renamed key shows up
 * in it without a second edit. This works just in a module, which the import and export make of
 * this file.
 */
declare global {
  interface TextFiles {
    commissioning: typeof commissioning
  }
}

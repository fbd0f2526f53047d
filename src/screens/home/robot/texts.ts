import type { Row } from '../../../texts/rows'

const robot = {
  'Old version': ['旧版本', '旧バージョン', '이전 버전', 'Старая версия'],

  // How long it has been in service
  Day: ['天', '日', '일', 'Дн'],
  Hour: ['时', '時', '시', 'Ч'],
  Min: ['分', '分', '분', 'Мин'],
  Sec: ['秒', '秒', '초', 'С'],
  Information: ['信息', '情報', '정보', 'Информация'],
  "The warranty period for the robot has expired. Before putting it to use again, it's advisable that you get in touch with the product supplier or an authorized service center for inspection and maintenance.":
    [
      '机器人的保修期已过。再次使用前，建议联系产品供应商或授权服务中心进行检查和维护。',
      'ロボットの保証期間が終了しました。再び使用する前に、販売元または認定サービスセンターに点検と整備を依頼することをお勧めします。',
      '로봇의 보증 기간이 끝났습니다. 다시 사용하기 전에 제품 공급업체나 공인 서비스 센터에 점검과 정비를 문의하시기 바랍니다.',
      'Гарантия на робота истекла. Перед дальнейшей работой рекомендуем обратиться к поставщику или в авторизованный сервис для проверки и обслуживания.',
    ],

  // Who it is
  'Set the serial number': [
    '设置序列号',
    'シリアル番号の設定',
    '일련번호 설정',
    'Задать серийный номер',
  ],
  'Please set the serial number for the robot arm as soon as possible. Missing serial numbers may cause configuration errors.':
    [
      '请尽快设置机械臂的序列号。缺少序列号可能导致配置错误。',
      'できるだけ早くロボットアームのシリアル番号を設定してください。シリアル番号がないと、構成エラーの原因になります。',
      '가능한 한 빨리 로봇암의 일련번호를 설정해 주세요. 일련번호가 없으면 구성 오류가 발생할 수 있습니다.',
      'Как можно скорее задайте серийный номер руки робота. Без него возможны ошибки настройки.',
    ],
  'Please set the serial number for the control box as soon as possible. Missing serial numbers may cause configuration errors.':
    [
      '请尽快设置控制柜的序列号。缺少序列号可能导致配置错误。',
      'できるだけ早くコントロールボックスのシリアル番号を設定してください。シリアル番号がないと、構成エラーの原因になります。',
      '가능한 한 빨리 컨트롤 박스의 일련번호를 설정해 주세요. 일련번호가 없으면 구성 오류가 발생할 수 있습니다.',
      'Как можно скорее задайте серийный номер шкафа управления. Без него возможны ошибки настройки.',
    ],
  'Please set the serial numbers for the robot arm and control box as soon as possible. Missing serial numbers may cause configuration errors.':
    [
      '请尽快设置机械臂和控制柜的序列号。缺少序列号可能导致配置错误。',
      'できるだけ早くロボットアームとコントロールボックスのシリアル番号を設定してください。シリアル番号がないと、構成エラーの原因になります。',
      '가능한 한 빨리 로봇암과 컨트롤 박스의 일련번호를 설정해 주세요. 일련번호가 없으면 구성 오류가 발생할 수 있습니다.',
      'Как можно скорее задайте серийные номера руки робота и шкафа управления. Без них возможны ошибки настройки.',
    ],

  'controller connection failed Please reconnect.': [
    '控制器连接失败，请重新连接。',
    'コントローラーとの接続に失敗しました。もう一度接続してください。',
    '컨트롤러 연결에 실패했습니다. 다시 연결해 주세요.',
    'Не удалось связаться с контроллером. Подключитесь ещё раз.',
  ],
} satisfies Record<string, Row>

export default robot
declare global {
  interface TextFiles {
    robot: typeof robot
  }
}

/*
 * Translates the units of the time in service and the warranty message that age.ts shows, each row
 * in the order Chinese, Japanese, Korean, Russian.
 */
import type { Row } from '@/texts/rows'

/**
 * The long warranty text is a key as well, so it must stay identical to the string in age.ts. The
 * units are kept short in Russian.
 */
const robot = {
  // How long it has been in service
  Day: ['天', '日', '일', 'Дн'],
  Hour: ['时', '時間', '시간', 'Ч'],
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
} satisfies Record<string, Row>

export default robot
declare global {
  interface TextFiles {
    robot: typeof robot
  }
}

/*
 * Holds the wording of the network diagnosis: its headings, the names of the measurements and the
 * advice for a bad result. The English text serves as key, followed by Chinese, Japanese, Korean
 * and Russian. The names and advice are the very strings that the table of network checks carries,
 * so a check leads to its translations through its own `name` and `advice`. The exported object
 * supplies the rows, and the global declaration makes their keys known to the types.
 */
import type { Row } from '@/texts/rows'

/**
 * The seven measurement names and the seven pieces of advice stand in the same order as the
 * checks, which helps when comparing them, but the lookup goes by key and doesn't depend on it. No
 * sentence quotes a limit such as 300 ms, so the limits can be tuned without touching the
 * translations. The bands are different: 2.4 GHz and 5 GHz are written out in the advice, in
 * Russian with a decimal comma and Cyrillic units. A measurement should keep one term per language
 * in its name and its advice, as リンク速度 does for the negotiated rate.
 */
const network = {
  'Network Diagnostics': ['网络诊断', 'ネットワーク診断', '네트워크 진단', 'Диагностика сети'],
  Retest: ['重新检测', '再テスト', '다시 검사', 'Повторить'],
  'Test Result': ['检测结果', 'テスト結果', '검사 결과', 'Результат'],
  'Operation Suggestions': ['操作建议', '対処方法', '조치 방법', 'Рекомендации'],
  'No Abnormality': ['无异常', '異常なし', '이상 없음', 'Нарушений нет'],

  'Max / Min Latency': ['最大/最小延迟', '最大/最小遅延', '최대/최소 지연', 'Макс./мин. задержка'],
  'Average Latency': ['平均延迟', '平均遅延', '평균 지연', 'Средняя задержка'],
  'Packet Loss Rate': ['丢包率', 'パケット損失率', '패킷 손실률', 'Потеря пакетов'],
  'Wi-Fi Signal Strength': ['Wi-Fi 信号强度', 'Wi-Fi信号強度', 'Wi-Fi 신호 세기', 'Сигнал Wi-Fi'],
  'Wi-Fi Band Frequency': ['Wi-Fi 频段', 'Wi-Fi周波数帯', 'Wi-Fi 주파수 대역', 'Диапазон Wi-Fi'],
  'Negotiated Rate': ['协商速率', 'リンク速度', '협상 속도', 'Скорость соединения'],
  'Channel Rating': ['信道评级', 'チャンネル評価', '채널 등급', 'Оценка канала'],

  'Network latency fluctuates significantly. Please check on-site Wi-Fi interference. Connect to a 5GHz Wi-Fi network and retest.':
    [
      '网络延迟波动较大，请检查现场 Wi-Fi 干扰情况，连接 5GHz Wi-Fi 后重新检测。',
      'ネットワークの遅延が大きく変動しています。現場のWi-Fiの干渉を確認し、5GHzのWi-Fiに接続してから再テストしてください。',
      '네트워크 지연이 크게 변동합니다. 현장의 Wi-Fi 간섭을 확인하고 5GHz Wi-Fi에 연결한 후 다시 검사해 주세요.',
      'Задержка сети сильно колеблется. Проверьте помехи Wi-Fi на месте, подключитесь к сети 5 ГГц и повторите проверку.',
    ],
  'The average network latency is too high. Move closer to the Wi-Fi router or control cabinet, reduce high-traffic devices connected to the same Wi-Fi, then retest.':
    [
      '网络平均延迟过高，请靠近 Wi-Fi 路由器或控制柜，减少同一 Wi-Fi 下的大流量设备后重新检测。',
      'ネットワークの平均遅延が大きすぎます。Wi-Fiルーターまたはコントロールボックスに近づき、同じWi-Fiで通信量の多い機器を減らしてから再テストしてください。',
      '평균 네트워크 지연이 너무 큽니다. Wi-Fi 공유기나 컨트롤 박스에 가까이 가고, 같은 Wi-Fi에서 통신량이 많은 장치를 줄인 후 다시 검사해 주세요.',
      'Средняя задержка сети слишком велика. Подойдите ближе к роутеру Wi-Fi или шкафу управления, отключите от этой сети устройства с большим трафиком и повторите проверку.',
    ],
  'Packet loss detected on the network. Inspect the network connection of the control cabinet and Wi-Fi stability, reconnect Wi-Fi and run the test again.':
    [
      '网络存在丢包，请检查控制柜网络连接和 Wi-Fi 稳定性，重新连接 Wi-Fi 后再次检测。',
      'パケット損失が検出されました。コントロールボックスのネットワーク接続とWi-Fiの安定性を確認し、Wi-Fiに接続し直してからもう一度テストしてください。',
      '패킷 손실이 감지되었습니다. 컨트롤 박스의 네트워크 연결과 Wi-Fi 안정성을 점검하고 Wi-Fi에 다시 연결한 후 검사해 주세요.',
      'В сети теряются пакеты. Проверьте сетевое подключение шкафа управления и стабильность Wi-Fi, переподключитесь и повторите проверку.',
    ],
  'Weak Wi-Fi signal. Move closer to the Wi-Fi router or control cabinet, and remove obstructions such as walls, metal equipment cabinets and large machinery.':
    [
      'Wi-Fi 信号弱，请靠近 Wi-Fi 路由器或控制柜，并避开墙体、金属设备柜、大型机械等遮挡物。',
      'Wi-Fiの信号が弱いです。Wi-Fiルーターまたはコントロールボックスに近づき、壁、金属製の機器棚、大型機械などの障害物を避けてください。',
      'Wi-Fi 신호가 약합니다. Wi-Fi 공유기나 컨트롤 박스에 가까이 가고 벽, 금속 장비함, 대형 기계 등의 장애물을 피해 주세요.',
      'Слабый сигнал Wi-Fi. Подойдите ближе к роутеру Wi-Fi или шкафу управления и уберите преграды: стены, металлические шкафы, крупные машины.',
    ],
  'Currently connected to 2.4GHz Wi-Fi. If the control cabinet supports 5GHz Wi-Fi, it is recommended to connect to 5GHz preferentially. If the distance is long or there are many obstructions, you may continue using 2.4GHz.':
    [
      '当前连接的是 2.4GHz Wi-Fi。如果控制柜支持 5GHz Wi-Fi，建议优先连接 5GHz；如果距离较远或遮挡较多，可继续使用 2.4GHz。',
      '現在は2.4GHzのWi-Fiに接続しています。コントロールボックスが5GHzのWi-Fiに対応していれば、5GHzの使用をお勧めします。距離が長い場合や障害物が多い場合は、2.4GHzのままでも構いません。',
      '현재 2.4GHz Wi-Fi에 연결되어 있습니다. 컨트롤 박스가 5GHz Wi-Fi를 지원하면 5GHz 연결을 권장합니다. 거리가 멀거나 장애물이 많으면 2.4GHz를 계속 사용해도 됩니다.',
      'Сейчас используется Wi-Fi 2,4 ГГц. Если шкаф управления поддерживает 5 ГГц, лучше подключиться к этой сети. При большом расстоянии или множестве преград можно остаться на 2,4 ГГц.',
    ],
  'The Wi-Fi negotiated rate is too low. Move closer to the Wi-Fi router or control cabinet, reduce obstructions, then retest.':
    [
      'Wi-Fi 协商速率过低，请靠近 Wi-Fi 路由器或控制柜，减少遮挡后重新检测。',
      'Wi-Fiのリンク速度が低すぎます。Wi-Fiルーターまたはコントロールボックスに近づき、障害物を減らしてから再テストしてください。',
      'Wi-Fi 협상 속도가 너무 낮습니다. Wi-Fi 공유기나 컨트롤 박스에 가까이 가고 장애물을 줄인 후 다시 검사해 주세요.',
      'Скорость соединения Wi-Fi слишком низкая. Подойдите ближе к роутеру Wi-Fi или шкафу управления, уберите преграды и повторите проверку.',
    ],
  'Current Wi-Fi channel quality is poor. Check on-site Wi-Fi interference, reduce interference from co-frequency devices, switch the router channel if necessary, then retest.':
    [
      '当前 Wi-Fi 信道质量较差，请检查现场 Wi-Fi 干扰情况，减少同频设备干扰，必要时切换路由器信道后重新检测。',
      '現在のWi-Fiチャンネルの品質が良くありません。現場のWi-Fiの干渉を確認し、同じ周波数の機器を減らし、必要ならルーターのチャンネルを変えてから再テストしてください。',
      '현재 Wi-Fi 채널 품질이 좋지 않습니다. 현장의 Wi-Fi 간섭을 확인하고 같은 주파수 장치의 간섭을 줄이며, 필요하면 공유기 채널을 바꾼 후 다시 검사해 주세요.',
      'Качество канала Wi-Fi низкое. Проверьте помехи на месте, уменьшите влияние устройств на той же частоте, при необходимости смените канал роутера и повторите проверку.',
    ],
} satisfies Record<string, Row>

/**
 * A key that is edited here but not in the checks leaves that check pointing at a text that this
 * table no longer has.
 */
export default network
/**
 * The import and export above make this a module, and a module has to use `declare global` to
 * extend an interface that the whole program shares. Without it, `TextFiles` would be a new local
 * interface and these keys would stay unknown elsewhere. The property name has to differ from
 * those of the other text tables, since merged interfaces can't give one property two different
 * types.
 */
declare global {
  interface TextFiles {
    network: typeof network
  }
}

/*
 * Holds the translations of texts that node forms and their messages show, and adds the table's
 * type to the global TextFiles interface. A text is looked up by its key, which is mostly the
 * English wording itself, as in the call of t that reports a lost TCP. Each row gives the same
 * text in Chinese, Japanese, Korean and Russian, in that order, so a translation is told apart by
 * its position alone.
 */
import type { Row } from '@/texts/rows'

/**
 * A key has to match the caller's string character for character, spaces and quotes included:
 * 'Speed range: ' ends in a space, as in SPEEDS, while 'Acceleration range:' does not. Where a key
 * has %1, every translation keeps it, since the caller's value goes there, such as the name of the
 * TCP. Waypoint_Temp_TCP is an identifier, not English wording, so its key can't serve as the text
 * to read.
 */
const nodeForms = {
  Waypoint_Temp_TCP: [
    '路点临时TCP',
    'ウェイポイント仮TCP',
    '웨이포인트 임시 TCP',
    'Временный TCP точки',
  ],
  'The position was not stored: the program was changed meanwhile.': [
    '位置未保存：程序在此期间已被更改。',
    '位置は保存されませんでした。その間にプログラムが変更されました。',
    '위치가 저장되지 않았습니다. 그 사이에 프로그램이 변경되었습니다.',
    'Положение не сохранено: программа за это время изменилась.',
  ],
  'The taught waypoints go along with the coordinate.': [
    '已示教的路点随坐标系一起移动。',
    'ティーチング済みのウェイポイントは座標系と一緒に移動します。',
    '티칭한 웨이포인트는 좌표계와 함께 이동합니다.',
    'Заданные точки перемещаются вместе с системой координат.',
  ],
  'The installation has no TCP "%1".': [
    '配置中没有 TCP“%1”。',
    '構成にTCP「%1」がありません。',
    '구성에 TCP "%1"이(가) 없습니다.',
    'В конфигурации нет TCP «%1».',
  ],
  'The node “%1” is missing.': [
    '缺少节点“%1”。',
    'ノード「%1」がありません。',
    '"%1" 노드가 없습니다.',
    'Нет узла «%1».',
  ],
  'Check expression continuously': [
    '持续检查表达式',
    '式を常時監視する',
    '수식을 계속 확인',
    'Проверять выражение непрерывно',
  ],
  'Switch statements can replace complex "if..." statements to control the flow of a program.': [
    '分支语句可以代替复杂的“if...”语句来控制程序流程。',
    '分岐文は、複雑な「if...」文の代わりにプログラムの流れを制御します。',
    '전환(Switch) 문은 복잡한 "if..." 문을 대신하여 프로그램의 흐름을 제어할 수 있습니다.',
    'Оператор выбора заменяет сложные операторы «if...» при управлении ходом программы.',
  ],
  'Note: The judgment expression of the switch statement is limited to integer variables.': [
    '注意：分支语句的判断表达式仅限整型变量。',
    '注意：分岐文の判定式は整数の変数に限られます。',
    '주의: 전환(Switch) 문의 판단 수식에는 정수 변수만 사용할 수 있습니다.',
    'Примечание: в выражении оператора выбора допустимы только целые переменные.',
  ],
  'Create New': ['新建', '新規作成', '새로 만들기', 'Создать'],
  "Note: Please keep the tablet connected to the robot when using the pop-up function, or the project may be suspended and can't be resumed in time.":
    [
      '注意：使用弹窗功能时请保持平板与机器人连接，否则工程可能会暂停且无法及时恢复。',
      '注意：ポップアップ機能の使用中はタブレットをロボットに接続したままにしてください。接続が切れると、プログラムが一時停止したまま再開できないおそれがあります。',
      '주의: 팝업 기능을 사용할 때는 태블릿과 로봇의 연결을 유지하세요. 그렇지 않으면 프로그램이 멈춘 채 제때 재개되지 않을 수 있습니다.',
      'Примечание: при использовании всплывающих окон не отключайте планшет от робота, иначе программа может встать на паузу, и ее не удастся вовремя продолжить.',
    ],
  'Use a "stopl()" or "stopj()" script command to ramp down the motion if you experience Protective Stops when the continuously evaluated if ends':
    [
      '如果持续检查的条件结束时出现防护停止，请使用脚本命令“stopl()”或“stopj()”使运动减速',
      '常時監視しているIfの終了時に保護停止が起きる場合は、スクリプト命令「stopl()」または「stopj()」で減速してください',
      '수식을 계속 확인하는 If가 끝날 때 보호 정지가 발생하면 스크립트 명령 "stopl()" 또는 "stopj()"로 감속하세요',
      'Если при выходе из непрерывно проверяемого условия срабатывает защитная остановка, замедляйте движение командой скрипта «stopl()» или «stopj()»',
    ],
  ' Remove action': [' 删除动作', '動作を削除', ' 동작 제거', ' Удалить действие'],
  ' Add action': [' 添加动作', '動作を追加', ' 동작 추가', ' Добавить действие'],
  'Use active TCP': [
    '使用激活的工具中心点',
    'アクティブTCPを使用',
    '활성 TCP 사용',
    'Использовать активный TCP',
  ],
  'Ignore Active TCP': [
    '忽略激活的工具中心点',
    'アクティブTCPを無視',
    '활성 TCP 무시',
    'Без активного TCP',
  ],
  Unlink: ['取消链接', 'リンク解除', '링크 해제', 'Отвязать'],
  'Speed range: ': ['速度范围：', '速度範囲:', '속도 범위: ', 'Диапазон скорости: '],
  'Joint Acceleration': ['关节加速度', '関節加速度', '조인트 가속도', 'Ускорение суставов'],
  'Acceleration range:': ['加速度范围：', '加速度範囲:', '가속도 범위:', 'Диапазон ускорения:'],
  'Tool Acceleration': ['工具加速度', 'ツール加速度', '툴 가속도', 'Ускорение инструмента'],
  'Stop at this point': [
    '在此点停止',
    'この点で停止',
    '이 지점에서 정지',
    'Остановка в этой точке',
  ],
  'Blend with radius': ['交融半径', 'ブレンド半径', '블렌드 반경', 'Радиус сглаживания'],
  time: ['时间', '時間', '시간', 'Время'],
  'Use joint angles': ['使用关节角度', '関節角度を使用', '조인트 각도 사용', 'По углам суставов'],
} satisfies Record<string, Row>

/**
 * Because the table is checked with satisfies, not annotated as a Record, its type keeps the exact
 * keys; an annotation would widen them to any string.
 */
export default nodeForms
declare global {
  // Interfaces of one name merge, so this adds a property to TextFiles and replaces nothing. The
  // property's name must be free there, or the types clash.
  interface TextFiles {
    nodeForms: typeof nodeForms
  }
}

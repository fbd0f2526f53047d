import type { Row } from '@/texts/rows'

const moveNode = {
  'Specify how the robot will move between waypoints.': [
    '指定机器人在路点之间的运动方式。',
    'ウェイポイント間のロボットの移動方法を指定します。',
    '웨이포인트 사이에서 로봇이 이동하는 방법을 지정합니다.',
    'Укажите, как робот движется между точками пути.',
  ],
  'The values below apply to all child waypoints and depend on the selected movement type.': [
    '以下数值适用于所有子路点，并取决于所选的运动类型。',
    '以下の値はすべての子ウェイポイントに適用され、移動の種類によって異なります。',
    '아래 값은 모든 하위 웨이포인트에 적용되며 선택한 이동 유형에 따라 달라집니다.',
    'Значения ниже действуют для всех вложенных точек и зависят от типа движения.',
  ],
  MoveS: ['样条运动', 'スプライン移動', '스플라인 이동', 'По сплайну'],
  'MoveS needs at least three waypoints to run!': [
    '样条运动至少需要三个路点才能运行！',
    'スプライン移動には3つ以上のウェイポイントが必要です。',
    '스플라인 이동에는 웨이포인트가 3개 이상 필요합니다!',
    'Для движения по сплайну нужны хотя бы три точки пути!',
  ],
  'Joint angles are not supported for this move type.': [
    '此运动类型不支持关节角度。',
    'この移動の種類では関節角度を使用できません。',
    '이 이동 유형에서는 조인트 각도를 사용할 수 없습니다.',
    'Этот тип движения не поддерживает углы суставов.',
  ],
  reset: ['重置', 'リセット', '초기화', 'Сбросить'],
  'Direction node are not allowed in MoveJ or MoveS. To change to MoveJ or MoveS, please first delete all Direction nodes.':
    [
      '关节运动或样条运动中不允许有方向节点。如需更改，请先删除所有方向节点。',
      '関節移動とスプライン移動には方向ノードを置けません。変更するには、先にすべての方向ノードを削除してください。',
      '조인트 이동과 스플라인 이동에는 방향 노드를 둘 수 없습니다. 변경하려면 먼저 모든 방향 노드를 삭제하세요.',
      'В движении по суставам и по сплайну узлы направления недопустимы. Чтобы сменить тип, сначала удалите их.',
    ],
  'Only Waypoints can be included under MoveS. If you change the move type it must be deleted all other nodes.':
    [
      '样条曲线下只能包含路点。如需更改运动类型，必须删除所有其他节点。',
      'スプライン移動にはウェイポイントのみ置けます。種類を変更するには、他のノードをすべて削除してください。',
      '스플라인 이동에는 웨이포인트만 둘 수 있습니다. 이동 유형을 변경하려면 다른 노드를 모두 삭제하세요.',
      'Движение по сплайну может содержать только точки пути. Чтобы сменить тип, удалите все остальные узлы.',
    ],
} satisfies Record<string, Row>

export default moveNode
declare global {
  interface TextFiles {
    moveNode: typeof moveNode
  }
}

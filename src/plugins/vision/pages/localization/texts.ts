/*
 * Holds the wording of the localization page in four languages, with the English phrase as the
 * key. A row gives Chinese, Japanese, Korean and Russian, in that order. Nothing is computed here:
 * the object is the default export, and the global declaration at the end adds its type to
 * TextFiles under a name of its own. A key has to match the string that asks for it letter for
 * letter, so changing the English phrase means changing both places.
 */
import type { Row } from '@/texts/rows'

/**
 * The position in a row decides the language, so swapping two entries would show Japanese to a
 * Korean reader. Some keys start with "vision." and others are whole sentences; the prefix is part
 * of the key. The names vp_shotbase, vp_result and vp_pose are variables that the reader has to
 * find in a program, so they stay untranslated in each row.
 */
const rows = {
  'vision.Programming use': ['编程使用', 'プログラミング', '프로그래밍 사용', 'Программирование'],
  'vision.Instructions for use': ['使用说明', '使用方法', '사용 설명', 'Инструкция'],
  'vision.Correction': ['校正', '補正', '보정', 'Коррекция'],
  'vision.With regard to': ['关于', '概要', '정보', 'О плагине'],
  'vision.Connected camera': ['连接相机', 'カメラの接続', '카메라 연결', 'Подключение камеры'],
  'vision.With controller': [
    '有控制器',
    'コントローラーあり',
    '컨트롤러 있음',
    'Контроллер доступен',
  ],
  'vision.The plug-in provides the following variables to complete programming': [
    '插件提供以下变量用于编程',
    'プラグインはプログラミング用に次の変数を提供します',
    '플러그인은 프로그래밍을 위해 다음 변수를 제공합니다',
    'Плагин предоставляет для программирования следующие переменные',
  ],
  'vision.Photographic reference point': [
    '拍照基准点',
    '撮影基準点',
    '촬영 기준점',
    'Опорная точка съемки',
  ],
  'vision.Visual positioning recognition results': [
    '视觉定位识别结果',
    'ビジョン位置決めの認識結果',
    '비전 위치 인식 결과',
    'Результат распознавания',
  ],
  'vision.Visual positioning recognition pose': [
    '视觉定位识别位姿',
    'ビジョン位置決めの認識位置姿勢',
    '비전 위치 인식 포즈',
    'Распознанная поза',
  ],
  'Go to "Programming" TAB, add "Mobile Node" node and "Waypoint" node set "Waypoint" to "variable location" variable select "vp_shotbase"':
    [
      '进入“编程”页面，添加“移动”节点和“路点”节点，将“路点”设为“可变位置”，变量选择“vp_shotbase”',
      '「プログラム」画面で「移動」ノードと「ウェイポイント」ノードを追加し、ウェイポイントを「変数位置」にして変数「vp_shotbase」を選びます',
      '"프로그래밍" 화면에서 "이동" 노드와 "웨이포인트" 노드를 추가하고, 웨이포인트를 "변수 위치"로 설정한 뒤 변수 "vp_shotbase"를 선택하세요',
      'На экране «Программа» добавьте узлы «Движение» и «Точка пути», задайте для точки переменное положение и выберите переменную «vp_shotbase»',
    ],
  'Add "Visual positioning" node; Recognition results are stored in vp_result, true on success, false on failure; The recognized feature pose is stored in vp_pose':
    [
      '添加“视觉定位”节点；识别结果保存在 vp_result 中，成功为 true，失败为 false；识别到的特征位姿保存在 vp_pose 中',
      '「位置決め」ノードを追加します。認識結果はvp_result（成功はtrue、失敗はfalse）に、認識した位置姿勢はvp_poseに保存されます',
      '"위치 인식" 노드를 추가하세요. 인식 결과는 vp_result(성공 true, 실패 false)에, 인식된 포즈는 vp_pose에 저장됩니다',
      'Добавьте узел «Локализация». Результат сохраняется в vp_result (true при успехе, false при неудаче), распознанная поза — в vp_pose',
    ],
  'According to the identification results, add the "mobile node" node, etc., move to the target position, complete the grasping and other actions':
    [
      '根据识别结果添加“移动”等节点，移动到目标位置，完成抓取等动作',
      '認識結果に応じて「移動」などのノードを追加し、目標位置へ移動して把持などを行います',
      '인식 결과에 따라 "이동" 등의 노드를 추가하여 목표 위치로 이동하고 파지 등의 동작을 수행하세요',
      'По результату распознавания добавьте узел «Движение» и другие, чтобы подойти к цели и выполнить захват и прочие действия',
    ],
  'vision.Operation instruction': ['操作说明', '操作手順', '조작 안내', 'Порядок действий'],
  'vision.Point the camera at the signature code and click Photo detection': [
    '将相机对准特征码，点击“拍照检测”',
    'カメラをマーカーに向けて「撮影検出」をタップします',
    '카메라를 특징 코드에 맞추고 "촬영 및 감지"를 누르세요',
    'Наведите камеру на метку и нажмите «Фотодетекция»',
  ],
  'vision.Adjust the photo waypoint and ensure that the feature code is centered and the image is clear':
    [
      '调整拍照路点，确保特征码居中且图像清晰',
      'マーカーが中央にはっきり写るように撮影ウェイポイントを調整します',
      '특징 코드가 중앙에 선명하게 보이도록 촬영 웨이포인트를 조정하세요',
      'Настройте точку съемки так, чтобы метка была в центре, а изображение четким',
    ],
  'vision.Picture taken successfully': [
    '拍照成功',
    '撮影に成功しました',
    '촬영에 성공했습니다',
    'Снимок сделан',
  ],
  'vision.Picture failed': [
    '拍照失败',
    '撮影に失敗しました',
    '촬영에 실패했습니다',
    'Не удалось сделать снимок',
  ],
} satisfies Record<string, Row>

/**
 * Because of satisfies, the rows are checked against Row while the object keeps its exact keys; an
 * annotation as a Record would widen them to string.
 */
export default rows
declare global {
  // Merges with the same interface in other text files. The property name must be unique among
  // them, since two declarations of it with different types don't compile.
  interface TextFiles {
    localizationPage: typeof rows
  }
}

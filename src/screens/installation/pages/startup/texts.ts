/*
 * Holds the wording of the Startup page: powering on, loading and running a program by itself, and
 * the list of programs that can be switched from outside. Each row is keyed by the English text
 * and gives Chinese, Japanese, Korean and Russian, in that order.
 */
import { EN, type Row } from '@/texts/rows'

/**
 * A translation has to keep the `%1` of its key, or the value put in there would be lost, but it
 * may stand wherever the sentence needs it. `ID` has the shared `EN` in all four places instead of
 * wording of its own. Because of `satisfies`, a row of the wrong shape is an error here, at its
 * source, and the keys stay exact instead of widening to any string.
 */
const rows = {
  'Auto Poweron': ['自动上电', '自動電源オン', '자동 전원 켜기', 'Автовключение питания'],
  'Power on the robot and release the brakes automatically after the system starts': [
    '系统启动后，机器人自动上电并释放刹车',
    'システムの起動後、自動でロボットの電源を入れてブレーキを解放します',
    '시스템이 시작되면 자동으로 로봇의 전원을 켜고 브레이크를 해제합니다',
    'После запуска системы включить питание робота и отпустить тормоза',
  ],
  'Auto Load Program': [
    '自动加载程序',
    'プログラムの自動読み込み',
    '프로그램 자동 불러오기',
    'Автозагрузка программы',
  ],
  'Load your selected program automatically at system startup': [
    '系统启动时，自动加载所选程序',
    'システムの起動時に、選択したプログラムを自動で読み込みます',
    '시스템이 시작될 때 선택한 프로그램을 자동으로 불러옵니다',
    'При запуске системы загрузить выбранную программу',
  ],
  'Select the program to auto-load': [
    '请选择要自动加载的程序',
    '自動で読み込むプログラムを選択してください',
    '자동으로 불러올 프로그램을 선택해 주세요',
    'Выберите программу для автозагрузки',
  ],
  'Auto Run Program': [
    '自动运行程序',
    'プログラムの自動実行',
    '프로그램 자동 실행',
    'Автозапуск программы',
  ],
  'Run your loaded program automatically once the robot is powered on and ready': [
    '机器人上电就绪后，自动运行已加载的程序',
    'ロボットの電源が入り準備ができると、読み込んだプログラムを自動で実行します',
    '로봇의 전원이 켜지고 준비되면 불러온 프로그램을 자동으로 실행합니다',
    'Запустить загруженную программу, когда робот включен и готов',
  ],
  'Logic low': ['逻辑低', '論理Low', '논리 Low', 'Логический ноль'],
  'Logic high': ['逻辑高', '論理High', '논리 High', 'Логическая единица'],
  'Signal level': ['信号电平', '信号レベル', '신호 레벨', 'Уровень сигнала'],
  'Switch Program': ['切换程序', 'プログラムの切り替え', '프로그램 전환', 'Переключение программ'],
  'Configure the program which can be switched via I/O or fieldbus': [
    '配置可通过 I/O 或现场总线切换的程序',
    'I/Oまたはフィールドバスで切り替えられるプログラムを設定します',
    'I/O 또는 필드버스로 전환할 수 있는 프로그램을 설정합니다',
    'Программы, которые можно выбрать через I/O или полевую шину',
  ],
  ID: [EN, EN, EN, EN],
  'Program number already in use': [
    '程序编号已被使用',
    'このプログラム番号はすでに使われています',
    '이미 사용 중인 프로그램 번호입니다',
    'Этот номер программы уже занят',
  ],
  'Cannot use this program': [
    '无法使用该程序',
    'このプログラムは使用できません',
    '이 프로그램은 사용할 수 없습니다',
    'Эту программу нельзя использовать',
  ],
  'Please select a program file with the bundled configuraction file %1': [
    '请选择带有配套配置文件的程序文件 %1',
    '構成ファイルが付属するプログラムファイルを選択してください%1',
    '구성 파일이 함께 있는 프로그램 파일을 선택해 주세요 %1',
    'Выберите файл программы, у которого есть свой файл конфигурации: %1',
  ],
} satisfies Record<string, Row>

export default rows
/**
 * The import and export make this file a module, so the interface can be extended only from inside
 * `declare global`.
 */
declare global {
  interface TextFiles {
    /**
     * The property is `startupPage`, not the name of the folder, and it has to be unique among all
     * that extend this interface with other rows.
     */
    startupPage: typeof rows
  }
}

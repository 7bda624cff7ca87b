import AccountMultipleOutline from '@mdi/svg/svg/account-multiple-outline.svg';
import AccountOutline from '@mdi/svg/svg/account-outline.svg';
import Alarm from '@mdi/svg/svg/alarm.svg';
import AlertOutline from '@mdi/svg/svg/alert-outline.svg';
import Apple from '@mdi/svg/svg/apple.svg';
import ArrowDown from '@mdi/svg/svg/arrow-down.svg';
import ArrowLeft from '@mdi/svg/svg/arrow-left.svg';
import ArrowUp from '@mdi/svg/svg/arrow-up.svg';
import BabyBottleOutline from '@mdi/svg/svg/baby-bottle-outline.svg';
import Barley from '@mdi/svg/svg/barley.svg';
import Barn from '@mdi/svg/svg/barn.svg';
import BellOutline from '@mdi/svg/svg/bell-outline.svg';
import BellRingOutline from '@mdi/svg/svg/bell-ring-outline.svg';
import Binoculars from '@mdi/svg/svg/binoculars.svg';
import CakeVariantOutline from '@mdi/svg/svg/cake-variant-outline.svg';
import CalendarBlankOutline from '@mdi/svg/svg/calendar-blank-outline.svg';
import CameraOutline from '@mdi/svg/svg/camera-outline.svg';
import Cash from '@mdi/svg/svg/cash.svg';
import ChartBoxOutline from '@mdi/svg/svg/chart-box-outline.svg';
import Check from '@mdi/svg/svg/check.svg';
import CheckCircleOutline from '@mdi/svg/svg/check-circle-outline.svg';
import ChevronDoubleLeft from '@mdi/svg/svg/chevron-double-left.svg';
import ChevronDoubleRight from '@mdi/svg/svg/chevron-double-right.svg';
import ChevronDown from '@mdi/svg/svg/chevron-down.svg';
import ChevronLeft from '@mdi/svg/svg/chevron-left.svg';
import ChevronRight from '@mdi/svg/svg/chevron-right.svg';
import ChevronUp from '@mdi/svg/svg/chevron-up.svg';
import ClipboardCheckOutline from '@mdi/svg/svg/clipboard-check-outline.svg';
import ClipboardTextOutline from '@mdi/svg/svg/clipboard-text-outline.svg';
import ClockOutline from '@mdi/svg/svg/clock-outline.svg';
import Close from '@mdi/svg/svg/close.svg';
import ContentCut from '@mdi/svg/svg/content-cut.svg';
import CrosshairsGps from '@mdi/svg/svg/crosshairs-gps.svg';
import CurrencyUsd from '@mdi/svg/svg/currency-usd.svg';
import DotsHorizontal from '@mdi/svg/svg/dots-horizontal.svg';
import DotsVertical from '@mdi/svg/svg/dots-vertical.svg';
import EmailOutline from '@mdi/svg/svg/email-outline.svg';
import ExclamationThick from '@mdi/svg/svg/exclamation-thick.svg';
import EyeOffOutline from '@mdi/svg/svg/eye-off-outline.svg';
import EyeOutline from '@mdi/svg/svg/eye-outline.svg';
import Fence from '@mdi/svg/svg/fence.svg';
import FilterOutline from '@mdi/svg/svg/filter-outline.svg';
import Fire from '@mdi/svg/svg/fire.svg';
import FlagOutline from '@mdi/svg/svg/flag-outline.svg';
import Gauge from '@mdi/svg/svg/gauge.svg';
import GenderFemale from '@mdi/svg/svg/gender-female.svg';
import GenderMale from '@mdi/svg/svg/gender-male.svg';
import Google from '@mdi/svg/svg/google.svg';
import GraveStone from '@mdi/svg/svg/grave-stone.svg';
import HammerWrench from '@mdi/svg/svg/hammer-wrench.svg';
import HeartMultipleOutline from '@mdi/svg/svg/heart-multiple-outline.svg';
import History from '@mdi/svg/svg/history.svg';
import ImageOutline from '@mdi/svg/svg/image-outline.svg';
import ImagePlusOutline from '@mdi/svg/svg/image-plus-outline.svg';
import InformationOutline from '@mdi/svg/svg/information-outline.svg';
import LayersOutline from '@mdi/svg/svg/layers-outline.svg';
import LockOutline from '@mdi/svg/svg/lock-outline.svg';
import Logout from '@mdi/svg/svg/logout.svg';
import Magnify from '@mdi/svg/svg/magnify.svg';
import MapMarkerOutline from '@mdi/svg/svg/map-marker-outline.svg';
import MapOutline from '@mdi/svg/svg/map-outline.svg';
import MedalOutline from '@mdi/svg/svg/medal-outline.svg';
import Menu from '@mdi/svg/svg/menu.svg';
import MessageTextOutline from '@mdi/svg/svg/message-text-outline.svg';
import Minus from '@mdi/svg/svg/minus.svg';
import Needle from '@mdi/svg/svg/needle.svg';
import PailOutline from '@mdi/svg/svg/pail-outline.svg';
import PencilOutline from '@mdi/svg/svg/pencil-outline.svg';
import PlayCircleOutline from '@mdi/svg/svg/play-circle-outline.svg';
import Plus from '@mdi/svg/svg/plus.svg';
import PlusCircleOutline from '@mdi/svg/svg/plus-circle-outline.svg';
import Repeat from '@mdi/svg/svg/repeat.svg';
import ScaleBalance from '@mdi/svg/svg/scale-balance.svg';
import ShareVariantOutline from '@mdi/svg/svg/share-variant-outline.svg';
import ShieldLockOutline from '@mdi/svg/svg/shield-lock-outline.svg';
import ShieldPlusOutline from '@mdi/svg/svg/shield-plus-outline.svg';
import SitemapOutline from '@mdi/svg/svg/sitemap-outline.svg';
import Stethoscope from '@mdi/svg/svg/stethoscope.svg';
import Sync from '@mdi/svg/svg/sync.svg';
import SyncAlert from '@mdi/svg/svg/sync-alert.svg';
import TestTube from '@mdi/svg/svg/test-tube.svg';
import TimerSand from '@mdi/svg/svg/timer-sand.svg';
import TrashCanOutline from '@mdi/svg/svg/trash-can-outline.svg';
import TrayArrowDown from '@mdi/svg/svg/tray-arrow-down.svg';
import TuneVariant from '@mdi/svg/svg/tune-variant.svg';
import Undo from '@mdi/svg/svg/undo.svg';
import VectorSquare from '@mdi/svg/svg/vector-square.svg';
import ViewDashboardOutline from '@mdi/svg/svg/view-dashboard-outline.svg';
import WaterPercent from '@mdi/svg/svg/water-percent.svg';
import WifiOff from '@mdi/svg/svg/wifi-off.svg';
import Bull from '../../../assets/icons/bull.svg';
import Calf from '../../../assets/icons/calf.svg';
import Calving from '../../../assets/icons/calving.svg';
import Cow from '../../../assets/icons/cow.svg';
import Group from '../../../assets/icons/group.svg';
import Heifer from '../../../assets/icons/heifer.svg';
import Steer from '../../../assets/icons/steer.svg';

/**
 * All icons by their meaning. The icons of activity kinds and animal types have the names that
 * `constants/activityKinds` and `constants/animals` use for these.
 */
export const icons = {
  back: ArrowLeft,
  menu: Menu,
  close: Close,
  search: Magnify,
  filter: FilterOutline,
  check: Check,
  down: ChevronDown,
  up: ChevronUp,
  right: ChevronRight,
  left: ChevronLeft,
  farRight: ChevronDoubleRight,
  farLeft: ChevronDoubleLeft,
  more: DotsHorizontal,
  options: DotsVertical,
  plus: Plus,
  minus: Minus,
  add: PlusCircleOutline,
  edit: PencilOutline,
  delete: TrashCanOutline,
  info: InformationOutline,
  warning: AlertOutline,
  error: ExclamationThick,
  show: EyeOutline,
  hide: EyeOffOutline,
  email: EmailOutline,
  password: LockOutline,
  user: AccountOutline,
  workers: AccountMultipleOutline,
  calendar: CalendarBlankOutline,
  clock: ClockOutline,
  alarm: Alarm,
  camera: CameraOutline,
  gallery: ImageOutline,
  upload: ImagePlusOutline,
  download: TrayArrowDown,
  sync: Sync,
  synced: CheckCircleOutline,
  syncFailed: SyncAlert,
  offline: WifiOff,
  bell: BellOutline,
  dashboard: ViewDashboardOutline,
  history: History,
  signOut: Logout,
  settings: TuneVariant,
  finance: CurrencyUsd,
  income: ArrowDown,
  expense: ArrowUp,
  reports: ChartBoxOutline,
  knowledge: PlayCircleOutline,
  contact: MessageTextOutline,
  privacy: ShieldLockOutline,
  map: MapOutline,
  pin: MapMarkerOutline,
  fence: Fence,
  area: VectorSquare,
  ranch: Barn,
  undo: Undo,
  google: Google,
  apple: Apple,
  pedigree: SitemapOutline,
  share: ShareVariantOutline,
  repeat: Repeat,
  flag: FlagOutline,
  locate: CrosshairsGps,
  layers: LayersOutline,
  clipboard: ClipboardTextOutline,

  // Animals
  cow: Cow,
  bull: Bull,
  heifer: Heifer,
  calf: Calf,
  steer: Steer,
  replacementHeifer: MedalOutline,
  promoteToBull: GenderMale,
  promoteToCow: GenderFemale,
  calving: Calving,
  deadAnimal: GraveStone,
  group: Group,
  groupMovement: Group,

  // Activities
  pastureMovement: Fence,
  treatment: Needle,
  weightMeasurement: ScaleBalance,
  sale: Cash,
  castration: ContentCut,
  weaning: BabyBottleOutline,
  yearling: CakeVariantOutline,
  breeding: HeartMultipleOutline,
  pregnancyCheck: Stethoscope,
  pastureMaintenance: HammerWrench,
  breedingSoundnessExam: ClipboardCheckOutline,
  recordHeat: Fire,
  milkingSession: PailOutline,
  withdrawal: TimerSand,
  vaccination: ShieldPlusOutline,
  bodyConditionScore: Gauge,
  milkEvaluation: WaterPercent,
  semenCollection: TestTube,
  feeding: Barley,
  observation: Binoculars,
  reminder: BellRingOutline,
} as const;
export type IconName = keyof typeof icons;

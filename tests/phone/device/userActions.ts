import { runInThisContext } from 'node:vm';
import { currentAlert } from '../native/alerts';
import { emitDeviceEvent } from '../native/javaScriptCalls';
import { setOnline } from '../native/network';
import { log, state } from './phoneState';
import { frontViews, isSheet } from './sheets';
import { blur, fieldText, focus, isTextField, pressKey } from './textFields';
import { descendants, isText, rootViews, sendEvent, textOf, type View } from './viewTree';
import { labelOf, roleOf, screenAsText, touchableViews, visibleViews } from './visibleViews';

/** What something is called: all of its words, or a pattern for them. */
export type TextMatch = string | RegExp;

const fits = (wanted: TextMatch, words: unknown) =>
  typeof words === 'string' && (typeof wanted === 'string' ? wanted === words : wanted.test(words));

/** A busy machine takes its time; a phone that shows nothing new for so long is stuck. */
const PATIENCE = 60_000;
const GLANCE = 15;

const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));

async function waitFor<Found>(what: string, find: () => Found | undefined): Promise<Found> {
  for (const end = Date.now() + PATIENCE; Date.now() < end; await pause(GLANCE)) {
    const found = find();
    if (found !== undefined) return found;
  }
  throw new Error(`${what} never came. The phone shows:\n${screenAsText()}`);
}

const isDisabled = ({ props }: View) =>
  (props.accessibilityState as { disabled?: boolean } | undefined)?.disabled === true;

const button = (words: TextMatch) =>
  touchableViews().findLast(
    (view) =>
      (view.props.onClick || view.props.accessible) &&
      !isDisabled(view) &&
      fits(words, labelOf(view)),
  );

const field = (label: TextMatch) =>
  touchableViews().findLast(
    (view) =>
      isTextField(view) &&
      view.props.editable !== false &&
      fits(label, view.props.accessibilityLabel ?? view.props.placeholder),
  );

/** Tells whether the view was still there when the finger left. */
async function touch(view: View): Promise<boolean> {
  const finger = { identifier: 0, target: view.tag, timestamp: Date.now(), force: 1 };
  const at = { pageX: 10, pageY: 10, locationX: 1, locationY: 1, screenX: 10, screenY: 10 };
  const one = { ...finger, ...at };
  const event = { ...one, changedTouches: [one], touches: [one], targetTouches: [one] };
  sendEvent(view, 'topTouchStart', event);
  await pause(0);
  const stays = touchableViews().some(({ tag }) => tag === view.tag);
  sendEvent(view, 'topTouchEnd', { ...event, touches: [], targetTouches: [] });
  return stays;
}

/** What a finger can press; while the system asks something, nothing but its answers. */
function pressable(words: TextMatch): (() => Promise<boolean>) | undefined {
  const asked = currentAlert();
  if (asked) return asked.buttons.find(({ name }) => fits(words, name))?.give;
  const view = button(words);
  return view && (() => touch(view));
}

const says = (words: TextMatch) => (view: View) => isText(view) && fits(words, textOf(view));

/** What somebody does with a phone. Each waits until it can be done. */
export const userActions = {
  async tap(words: TextMatch) {
    for (let done = false; !done; ) {
      const press = await waitFor(`A button "${words}"`, () => pressable(words));
      done = await press();
      if (!done) log(`· "${words}" went away under the finger`);
    }
  },
  /** Opens a field and chooses from its list; where many can be chosen, "OK" closes it. */
  async pick(label: string, ...names: TextMatch[]) {
    const opener = new RegExp(`^${label}, `);
    for (const words of [opener, ...names]) await userActions.tap(words);
    await waitFor('The end of a list', () => button(opener) ?? button(/^OK/));
    if (button(/^OK/)) await userActions.tap(/^OK/);
  },
  /** Types key by key, over what stood there. */
  async type(label: TextMatch, text: string) {
    const view = await waitFor(`A field "${label}"`, () => field(label));
    focus(view);
    const before = Array.from(fieldText(view), () => 'Backspace');
    for (const key of [...before, ...text]) {
      await pause(0);
      pressKey(view, key);
    }
    await pause(0);
    blur(view);
  },
  waitForText: (words: TextMatch) =>
    waitFor(`"${words}"`, () => visibleViews().find(says(words)) && true),
  /** Waits until the screen has what it was waiting for. */
  waitForLoading: () =>
    waitFor('The end of waiting', () =>
      visibleViews().some((view) => roleOf(view) === 'progressbar') ? undefined : true,
    ),
  readScreen: async () => screenAsText(),
  /** What the application wants of a native view, such as the camera of a map. */
  propsOf: async (name: string) =>
    JSON.stringify(visibleViews().find((view) => view.name === name)?.props ?? null),
  /** How many screens lie on each other, the one in front included. */
  countScreens: async () =>
    [...descendants(rootViews())].filter(({ name }) => name === 'RNSScreen').length,
  /** Android's button, or its gesture: a sheet hears it before the screen does. */
  async back() {
    const [front] = frontViews(rootViews());
    if (front && isSheet(front)) sendEvent(front, 'topRequestClose');
    else emitDeviceEvent('hardwareBackPress');
  },
  setOnline: async (online: boolean) => setOnline(online),
  /** From now on the phone's memory and position are what they are changed to. */
  changeState: async (changes: Partial<typeof state>) => void Object.assign(state, changes),
  /** Runs a function, given as its source, inside the application. */
  evaluate: async (source: string, given: unknown) => runInThisContext(`(${source})`)(given),
};

export type UserActions = typeof userActions;

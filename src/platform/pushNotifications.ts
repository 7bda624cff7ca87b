import { config, isProduction } from './config';
import { getInstallationId } from './installationId';

/** What a push carries for the application; the back end decides on the fields. */
export type PushData = Record<string, unknown>;

export interface PushNotifications {
  /** Asks for permission. It comes before all others, and before anybody signs in. */
  start(): void;
  /** What the push service calls this device; the back end addresses it by this. Nothing without one. */
  getDeviceId(): Promise<string | null>;
  /** Reports every push that is tapped, until the returned function is called. */
  onTap(open: (data: PushData) => void): () => void;
  /** Takes away what nobody has tapped yet: it tells of the last user's ranch. */
  clearAll(): void;
}

const HOURS = 3_600_000;

const notices = new Set<HTMLElement>();

const ownId = () => getInstallationId('pushDeviceId');

function button(label: string, style: string, press: () => void) {
  const element = document.createElement('button');
  element.style.cssText = `border:0;background:none;font:inherit;cursor:pointer;${style}`;
  element.textContent = label;
  element.onclick = press;
  return element;
}

/** Says what a phone's system would say, in a strip above the application: it covers nothing. */
function notice({ title, body }: { title: string; body: string }, open: () => void) {
  const strip = document.createElement('div');
  strip.setAttribute('role', 'status');
  strip.style.cssText =
    'display:flex;flex:none;border-bottom:1px solid #7f8ea0;font:15px/22px Rubik-Regular,sans-serif';
  const away = () => strip.remove();
  const close = button('×', 'width:44px;font-size:24px', away);
  close.setAttribute('aria-label', 'Close');
  strip.append(
    button(
      `${title}\n${body}`,
      'flex:1;padding:8px 20px;text-align:left;white-space:pre-line',
      () => {
        away();
        open();
      },
    ),
    close,
  );
  document.body.prepend(strip);
  notices.add(strip);
  setTimeout(away, HOURS);
}

/** Browsers get no pushes, but a developer's do, from the development back end. */
export const pushNotifications: PushNotifications = {
  start() {},
  getDeviceId: async () => (isProduction ? null : ownId()),
  onTap(open) {
    if (isProduction) return () => {};
    let stream: EventSource | undefined;
    let over = false;
    void ownId().then((id) => {
      if (over) return;
      stream = new EventSource(`${new URL(config.API_URL).origin}/dev/pushes?deviceId=${id}`);
      stream.onmessage = ({ data }) => {
        const { data: carried, ...text } = JSON.parse(data);
        notice(text, () => open(carried));
      };
    });
    return () => {
      over = true;
      stream?.close();
    };
  },
  clearAll() {
    for (const strip of notices) strip.remove();
    notices.clear();
  },
};

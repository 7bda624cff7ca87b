import { config, isProduction } from './config';
import { getInstallationId } from './installationId';

/** Additional data that the server sends with a push notification. */
export type PushData = Record<string, unknown>;

export interface PushNotifications {
  /**
   * Starts the push notification service and asks the user for permission to show notifications.
   * Must be called before the other functions of this module and before a user signs in.
   */
  start(): void;
  /**
   * Returns the id that the server needs for sending push notifications to this device. Null if the
   * device has none.
   */
  getDeviceId(): Promise<string | null>;
  /**
   * Calls `open` for every push notification that the user taps. Returns a function that stops
   * these calls.
   */
  onTap(open: (data: PushData) => void): () => void;
  /**
   * Removes all notifications of the app from the phone's screen, because they contain data of the
   * ranch whose user has signed out.
   */
  clearAll(): void;
}

const MAX_VISIBLE_MS = 3_600_000;

const banners = new Set<HTMLElement>();

const getOwnId = () => getInstallationId('pushDeviceId');

function button(label: string, style: string, press: () => void) {
  const element = document.createElement('button');
  element.style.cssText = `border:0;background:none;font:inherit;cursor:pointer;${style}`;
  element.textContent = label;
  element.onclick = press;
  return element;
}

/** Shows a push notification in the browser as a banner above the app, where it covers nothing. */
function showBanner({ title, body }: { title: string; body: string }, open: () => void) {
  const banner = document.createElement('div');
  banner.setAttribute('role', 'status');
  banner.style.cssText =
    'display:flex;flex:none;border-bottom:1px solid #7f8ea0;font:15px/22px Rubik-Regular,sans-serif';
  const remove = () => banner.remove();
  const close = button('×', 'width:44px;font-size:24px', remove);
  close.setAttribute('aria-label', 'Close');
  banner.append(
    button(
      `${title}\n${body}`,
      'flex:1;padding:8px 20px;text-align:left;white-space:pre-line',
      () => {
        remove();
        open();
      },
    ),
    close,
  );
  document.body.prepend(banner);
  banners.add(banner);
  setTimeout(remove, MAX_VISIBLE_MS);
}

/** Browsers get push notifications only during development, from the development server. */
export const pushNotifications: PushNotifications = {
  start() {},
  getDeviceId: async () => (isProduction ? null : getOwnId()),
  onTap(open) {
    if (isProduction) return () => {};
    let stream: EventSource | undefined;
    let isStopped = false;
    void getOwnId().then((id) => {
      if (isStopped) return;
      stream = new EventSource(`${new URL(config.API_URL).origin}/dev/pushes?deviceId=${id}`);
      stream.onmessage = ({ data }) => {
        const { data: pushData, ...text } = JSON.parse(data);
        showBanner(text, () => open(pushData));
      };
    });
    return () => {
      isStopped = true;
      stream?.close();
    };
  },
  clearAll() {
    for (const banner of banners) banner.remove();
    banners.clear();
  },
};

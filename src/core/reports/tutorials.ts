import { config } from '@/platform/config';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelope';
import { asyncAction } from '@/store/asyncAction';

/** The films that explain the application; the store keeps them for as long as it runs. */
export const getKnowledgeBase = asyncAction(
  'GET_KNOWLEDGE_BASE',
  async () => requireSuccess(await api.GET_KNOWLEDGE_BASE()).result,
);

const places = ['/v/', '/u/\\w/', '/embed/', 'watch\\?v=', 'watch\\?.+&v='];

/** The still picture of a film at the video service; none of other films. */
export function getVideoPreview(address: string | undefined): string | undefined {
  const { VIDEO_LINK_URL, VIDEO_PICTURE_URL } = config;
  if (!address || !VIDEO_PICTURE_URL) return undefined;
  const short = VIDEO_LINK_URL && `${new URL(VIDEO_LINK_URL).host}/`;
  const marks = [...places, ...(short ? [short.replaceAll('.', '\\.')] : [])].join('|');
  const film = new RegExp(`.*(?:${marks})([^#&?]{11})`).exec(address)?.[1];
  return film && `${VIDEO_PICTURE_URL}/vi/${encodeURIComponent(film)}/hqdefault.jpg`;
}

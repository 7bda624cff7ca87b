import { config } from '@/platform/config';
import { api } from '@/services/api';
import { requireSuccess } from '@/services/http/responseEnvelopeAndErrors';
import { createAsyncAction } from '@/store/asyncAction';

/** Requests the list of tutorial videos from the server and puts it into the Redux store. */
export const getKnowledgeBase = createAsyncAction(
  'GET_KNOWLEDGE_BASE',
  async () => requireSuccess(await api.GET_KNOWLEDGE_BASE()).result,
);

const pathPatterns = ['/v/', '/u/\\w/', '/embed/', 'watch\\?v=', 'watch\\?.+&v='];

/**
 * Returns the address of a tutorial video's preview picture, or `undefined` if the video is not on
 * the known video service.
 */
export function getVideoPreviewUrl(address: string | undefined): string | undefined {
  const { VIDEO_LINK_URL, VIDEO_PICTURE_URL } = config;
  if (!address || !VIDEO_PICTURE_URL) return undefined;
  const shortLink = VIDEO_LINK_URL && `${new URL(VIDEO_LINK_URL).host}/`;
  const beforeId = [...pathPatterns, ...(shortLink ? [shortLink.replaceAll('.', '\\.')] : [])].join(
    '|',
  );
  const videoId = new RegExp(`.*(?:${beforeId})([^#&?]{11})`).exec(address)?.[1];
  return videoId && `${VIDEO_PICTURE_URL}/vi/${encodeURIComponent(videoId)}/hqdefault.jpg`;
}

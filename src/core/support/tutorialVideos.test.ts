import { config } from '@/platform/config';
import { getVideoPreviewUrl } from './tutorialVideos';

const id = 'dQw4w9WgXcQ';

test('only videos of the video service have a preview picture', () => {
  Object.assign(config, {
    VIDEO_LINK_URL: 'https://vid.example',
    VIDEO_PICTURE_URL: 'https://stills.example',
  });
  for (const address of [
    `https://vid.example/${id}`,
    `https://video.example/watch?v=${id}`,
    `https://video.example/watch?list=9&v=${id}&t=4`,
    `https://video.example/embed/${id}?rel=0`,
  ]) {
    expect(getVideoPreviewUrl(address)).toBe(`https://stills.example/vi/${id}/hqdefault.jpg`);
  }
  expect(getVideoPreviewUrl(`https://elsewhere.example/${id}`)).toBeUndefined();
  expect(getVideoPreviewUrl('https://vid.example/short')).toBeUndefined();
  expect(getVideoPreviewUrl(undefined)).toBeUndefined();
});

import { Gallery } from '@/screens/gallery/Gallery';

export function Root() {
  return <Gallery />;
}

import { lazy, Suspense } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { useTypefaces } from '@/components/fonts';

const Gallery = lazy(async () => ({
  default: (await import('@/screens/gallery/Gallery')).Gallery,
}));

/** Shows developers every control, without a ranch behind it. */
export function GalleryRoot() {
  if (!useTypefaces()) return null;
  return (
    <SafeAreaProvider>
      <Suspense fallback={null}>
        <Gallery />
      </Suspense>
    </SafeAreaProvider>
  );
}

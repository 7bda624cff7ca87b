import { registerRootComponent } from 'expo';
import { isProduction } from '@/platform/config';
import { crashReports } from '@/platform/crashReports';
import { splash } from '@/platform/splash';
import { GalleryRoot } from './GalleryRoot';
import { Root } from './Root';

// A phone has no addresses.
const gallery = !isProduction && globalThis.location?.pathname === '/gallery';

if (!gallery) splash.hold();
crashReports.start();
registerRootComponent(gallery ? GalleryRoot : Root);

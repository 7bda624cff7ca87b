import { registerRootComponent } from 'expo';
import { crashReports } from '@/platform/crashReports';
import { splashScreen } from '@/platform/splashScreen';
import { Root } from './Root';

splashScreen.keepVisible();
crashReports.start();
registerRootComponent(Root);

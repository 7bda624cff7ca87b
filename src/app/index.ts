import { registerRootComponent } from 'expo';
import { crashReports } from '@/platform/crashReports';
import { splash } from '@/platform/splash';
import { Root } from './Root';

splash.hold();
crashReports.start();
registerRootComponent(Root);

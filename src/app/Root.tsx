import { useEffect, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { useFontsLoaded } from '@/components/fonts';
import { crashReports } from '@/platform/crashReports';
import { KeyboardRoot } from '@/platform/keyboard';
import { splashScreen } from '@/platform/splashScreen';
import { store } from '@/store/store';
import { App, preloadFirstScreen } from './App';
import { ErrorBoundary } from './ErrorBoundary';
import { StartFailureScreen } from './StartFailureScreen';
import { start } from './startApp';

type Stage = 'starting' | 'ready' | { failure: unknown };

/**
 * Shows the app when its fonts and the first screen are loaded. Until then, the splash screen stays
 * visible.
 */
export function Root() {
  const fontsLoaded = useFontsLoaded();
  const [stage, setStage] = useState<Stage>('starting');
  const [attempt, setAttempt] = useState(1);
  const isVisible = fontsLoaded && stage !== 'starting';

  const retry = () => {
    setStage('starting');
    setAttempt(attempt + 1);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt starts anew.
  useEffect(() => {
    /**
     * True until the user presses "Try again", which starts the app anew. The result of the earlier
     * attempt is then ignored.
     */
    let isCurrent = true;
    const handleError = (error: unknown) => {
      console.warn('The app cannot start', error);
      crashReports.record(error);
      if (isCurrent) setStage({ failure: error });
    };
    const { ready, opened } = start();
    opened.catch(handleError);
    ready
      // If the code of the first screen can't be loaded in advance, the app starts with a loading
      // screen instead.
      .then(() => preloadFirstScreen().catch(console.warn))
      .then(
        () => isCurrent && setStage((now) => (now === 'starting' ? 'ready' : now)),
        handleError,
      );
    return () => {
      isCurrent = false;
    };
  }, [attempt]);

  useEffect(() => {
    if (isVisible) splashScreen.hide();
  }, [isVisible]);

  if (!isVisible) return null;
  return (
    <SafeAreaProvider>
      <KeyboardRoot>
        <ErrorBoundary>
          {stage === 'ready' ? (
            <Provider store={store}>
              <App />
            </Provider>
          ) : (
            <StartFailureScreen failure={stage.failure} onRetry={retry} />
          )}
        </ErrorBoundary>
      </KeyboardRoot>
    </SafeAreaProvider>
  );
}

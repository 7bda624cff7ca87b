import { useEffect, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { useFontsLoaded } from '@/components/fonts';
import { crashReports } from '@/platform/crashReports';
import { KeyboardRoot } from '@/platform/keyboard';
import { splashScreen } from '@/platform/splashScreen';
import { store } from '@/store/store';
import { App, fetchFirst } from './App';
import { ErrorBoundary } from './ErrorBoundary';
import { StartFailure } from './StartFailure';
import { start } from './start';

type Stage = 'starting' | 'ready' | { failure: unknown };

/** Holds the application back until it can be used, so that no screen shows that soon goes again. */
export function Root() {
  const typefaces = useFontsLoaded();
  const [stage, setStage] = useState<Stage>('starting');
  const [attempt, setAttempt] = useState(1);
  const shown = typefaces && stage !== 'starting';

  const retry = () => {
    setStage('starting');
    setAttempt(attempt + 1);
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt starts anew.
  useEffect(() => {
    /** What an earlier attempt still comes to is of no account. */
    let current = true;
    const fail = (failure: unknown) => {
      console.warn('The application cannot start', failure);
      crashReports.record(failure);
      if (current) setStage({ failure });
    };
    const { ready, opened } = start();
    opened.catch(fail);
    ready
      // Without it the application says itself that it waits.
      .then(() => fetchFirst().catch(console.warn))
      .then(() => current && setStage((now) => (now === 'starting' ? 'ready' : now)), fail);
    return () => {
      current = false;
    };
  }, [attempt]);

  useEffect(() => {
    if (shown) splashScreen.hide();
  }, [shown]);

  if (!shown) return null;
  return (
    <SafeAreaProvider>
      <KeyboardRoot>
        <ErrorBoundary>
          {stage === 'ready' ? (
            <Provider store={store}>
              <App />
            </Provider>
          ) : (
            <StartFailure failure={stage.failure} onRetry={retry} />
          )}
        </ErrorBoundary>
      </KeyboardRoot>
    </SafeAreaProvider>
  );
}

import { useEffect, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { useTypefaces } from '@/components/fonts';
import { KeyboardRoot } from '@/platform/keyboard';
import { splash } from '@/platform/splash';
import { store } from '@/store/store';
import { App, fetchFirst } from './App';
import { CannotStart } from './CannotStart';
import { Failsafe } from './Failsafe';
import { start } from './start';

type Stage = 'starting' | 'ready' | { failure: unknown };

/** Holds the application back until it can be used, so that no screen shows that soon goes again. */
export function Root() {
  const typefaces = useTypefaces();
  const [stage, setStage] = useState<Stage>('starting');
  const shown = typefaces && stage !== 'starting';

  useEffect(() => {
    if (stage !== 'starting') return;
    const { ready, opened } = start();
    // Without it the application says itself that it waits.
    const first = ready.then(fetchFirst).catch(console.warn);
    first.then(() => setStage((now) => (now === 'starting' ? 'ready' : now)));
    opened.catch((failure) => {
      console.warn('The database cannot be opened', failure);
      setStage({ failure });
    });
  }, [stage]);

  useEffect(() => {
    if (shown) splash.hide();
  }, [shown]);

  if (!shown) return null;
  return (
    <SafeAreaProvider>
      <KeyboardRoot>
        <Failsafe>
          {stage === 'ready' ? (
            <Provider store={store}>
              <App />
            </Provider>
          ) : (
            <CannotStart failure={stage.failure} onRetry={() => setStage('starting')} />
          )}
        </Failsafe>
      </KeyboardRoot>
    </SafeAreaProvider>
  );
}

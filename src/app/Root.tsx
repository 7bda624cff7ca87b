import { useEffect, useState } from 'react';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { useTypefaces } from '@/components/fonts';
import { store } from '@/store/store';
import { App } from './App';
import { CannotStart } from './CannotStart';
import { start } from './start';

type Stage = 'starting' | 'ready' | { failure: unknown };

/** Holds the application back until it can be used, so that no screen shows that soon goes again. */
export function Root() {
  const typefaces = useTypefaces();
  const [stage, setStage] = useState<Stage>('starting');

  useEffect(() => {
    if (stage !== 'starting') return;
    start().then(
      () => setStage('ready'),
      (failure) => setStage({ failure }),
    );
  }, [stage]);

  if (!typefaces || stage === 'starting') return null;
  return (
    <SafeAreaProvider>
      {stage === 'ready' ? (
        <Provider store={store}>
          <App />
        </Provider>
      ) : (
        <CannotStart failure={stage.failure} onRetry={() => setStage('starting')} />
      )}
    </SafeAreaProvider>
  );
}

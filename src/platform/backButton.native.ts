import { useEffect, useEffectEvent } from 'react';
import { BackHandler } from 'react-native';
import type { useBackButton as Shared } from './backButton';

export const useBackButton: typeof Shared = (active, onBack) => {
  const handleBack = useEffectEvent(onBack);
  useEffect(() => {
    if (!active) return;
    const subscription = BackHandler.addEventListener('hardwareBackPress', () => {
      handleBack();
      return true;
    });
    return () => subscription.remove();
  }, [active]);
};

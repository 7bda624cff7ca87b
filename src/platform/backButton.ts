import { useEffect, useEffectEvent } from 'react';
import { addBackHandler } from './closeOnBack';

/**
 * While `active` is true, the back button of an Android phone or of the browser calls `onBack`
 * instead of leaving the screen. An open sheet still closes first.
 */
export function useBackButton(active: boolean, onBack: () => void) {
  const handleBack = useEffectEvent(onBack);
  useEffect(() => (active ? addBackHandler({ onBack: () => handleBack() }) : undefined), [active]);
}

import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Text } from '@/components/Text';
import { network } from '@/platform/network';
import { useAppDispatch, useAppSelector } from '@/store/store';

/** Keeps the store in step with the connection, and says so when it is lost or comes back. */
export function NetInfoMessage() {
  const { t } = useTranslation();
  const dispatch = useAppDispatch();
  const isConnected = useAppSelector((state) => state.network.isConnected);
  const [visible, setVisible] = useState(false);
  const seen = useRef(0);

  useEffect(
    () => network.onChange((data) => dispatch({ type: 'NETWORK_SUCCESS', payload: { data } })),
    [dispatch],
  );

  // biome-ignore lint/correctness/useExhaustiveDependencies: each change of the connection counts.
  useEffect(() => {
    setVisible(seen.current > 1);
    seen.current += 1;
  }, [isConnected]);

  if (!visible) return null;
  return (
    <Text role="alert">{t(isConnected ? 'INTERNET_CONNECTION_RESTORED' : 'CONNECTION_ERROR')}</Text>
  );
}

import type { Network } from '../../src/platform/network';
import { hardware } from '../helpers/simulatedPhoneHardware';

export const network: Network = {
  isConnected: async () => hardware.current.connected,
  onChange(report) {
    hardware.listeners.add(report);
    report(hardware.current.connected);
    return () => void hardware.listeners.delete(report);
  },
};

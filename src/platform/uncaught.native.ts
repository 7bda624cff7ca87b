import type { OnUncaught } from './uncaught';

type Handler = (failure: unknown, isFatal?: boolean) => void;

/** What React Native and its engine offer. */
interface Phone {
  ErrorUtils: { getGlobalHandler(): Handler; setGlobalHandler(handler: Handler): void };
  HermesInternal?: {
    enablePromiseRejectionTracker?(options: {
      allRejections: boolean;
      onUnhandled(id: number, failure: unknown): void;
    }): void;
  };
}

export const onUncaught: OnUncaught = (tell) => {
  const { ErrorUtils, HermesInternal } = globalThis as unknown as Phone;
  const usual = ErrorUtils.getGlobalHandler();
  ErrorUtils.setGlobalHandler((failure, isFatal) => {
    tell(failure);
    usual(failure, isFatal);
  });
  // A released build leaves out what React Native says of promises while developing.
  HermesInternal?.enablePromiseRejectionTracker?.({
    allRejections: true,
    onUnhandled: (_, failure) => tell(failure),
  });
};

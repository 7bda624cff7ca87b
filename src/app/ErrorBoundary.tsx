import { Component, type ReactNode } from 'react';
import { Button, ButtonRow } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { t } from '@/localization/i18n';
import { crashReports } from '@/platform/crashReports';
import { reloadBrowserPage } from '@/platform/reloadBrowserPage';
import { ScreenLoadError } from './navigation/lazyScreen';

interface Props {
  /**
   * Opens another screen when the user presses the button of the error message. Without this
   * function, the button renders the failed screen again.
   */
  onLeave?: () => void;
  children: ReactNode;
}

interface ErrorScreenProps {
  messageKey: 'SCREEN_FAILED' | 'SCREEN_NOT_FETCHED';
  children: ReactNode;
}

const ErrorScreen = ({ messageKey, children }: ErrorScreenProps) => (
  <Screen footer={children}>
    <EmptyState
      illustration="trouble"
      message={t(messageKey)}
      description={t(`${messageKey}_DESCRIPTION`)}
    />
  </Screen>
);

/**
 * If a screen crashes, shows an error message in its place and reports the error to the developers.
 */
export class ErrorBoundary extends Component<Props, { failed: boolean; notFetched: boolean }> {
  state = { failed: false, notFetched: false };

  static getDerivedStateFromError = (error: unknown) => ({
    failed: true,
    notFetched: error instanceof ScreenLoadError,
  });

  componentDidCatch(error: unknown) {
    console.log('****************ERROR(****************');
    console.log(String(error));
    crashReports.record(error);
  }

  leave = () => {
    this.setState({ failed: false, notFetched: false });
    this.props.onLeave?.();
  };

  render() {
    const { children, onLeave } = this.props;
    const { failed, notFetched } = this.state;
    if (!failed) return children;
    if (notFetched)
      return (
        <ErrorScreen messageKey="SCREEN_NOT_FETCHED">
          <ButtonRow>
            {onLeave && <Button look="secondary" label={t('BACK')} onPress={this.leave} />}
            <Button label={t('RELOAD')} onPress={reloadBrowserPage} />
          </ButtonRow>
        </ErrorScreen>
      );
    const buttonLabel = t(onLeave ? 'BACK_TO_DASHBOARD' : 'TRY_AGAIN');
    return (
      <ErrorScreen messageKey="SCREEN_FAILED">
        <Button label={buttonLabel} onPress={this.leave} />
      </ErrorScreen>
    );
  }
}

import { Component, type ReactNode } from 'react';
import { Button, ButtonRow } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { t } from '@/localization/i18n';
import { browserPage } from '@/platform/browserPage';
import { crashReports } from '@/platform/crashReports';
import { ScreenLoadError } from './navigation/lazyScreen';

interface Props {
  /** Leads away from what could not be drawn; without it the same is tried again. */
  onLeave?: () => void;
  children: ReactNode;
}

interface TroubleProps {
  what: 'SCREEN_FAILED' | 'SCREEN_NOT_FETCHED';
  /** The ways on. */
  children: ReactNode;
}

const Trouble = ({ what, children }: TroubleProps) => (
  <Screen footer={children}>
    <EmptyState illustration="trouble" message={t(what)} description={t(`${what}_DESCRIPTION`)} />
  </Screen>
);

/** A screen that cannot be drawn gives way to a calm one, and the failure is reported. */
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
        <Trouble what="SCREEN_NOT_FETCHED">
          <ButtonRow>
            {onLeave && <Button look="secondary" label={t('BACK')} onPress={this.leave} />}
            <Button label={t('RELOAD')} onPress={browserPage.reload} />
          </ButtonRow>
        </Trouble>
      );
    const way = t(onLeave ? 'BACK_TO_DASHBOARD' : 'TRY_AGAIN');
    return (
      <Trouble what="SCREEN_FAILED">
        <Button label={way} onPress={this.leave} />
      </Trouble>
    );
  }
}

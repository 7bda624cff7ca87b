import { Component, type ReactNode } from 'react';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Screen } from '@/components/Screen';
import { t } from '@/localization/i18n';
import { crashReports } from '@/platform/crashReports';

interface Props {
  /** Leads away from what could not be drawn; without it the same is tried again. */
  onLeave?: () => void;
  children: ReactNode;
}

/** A screen that cannot be drawn gives way to a calm one, and the failure is reported. */
export class Failsafe extends Component<Props, { failed: boolean }> {
  state = { failed: false };

  static getDerivedStateFromError = () => ({ failed: true });

  componentDidCatch(error: unknown) {
    console.log('****************ERROR(****************');
    console.log(String(error));
    crashReports.record(error);
  }

  leave = () => {
    this.setState({ failed: false });
    this.props.onLeave?.();
  };

  render() {
    const { children, onLeave } = this.props;
    if (!this.state.failed) return children;
    const way = t(onLeave ? 'BACK_TO_DASHBOARD' : 'TRY_AGAIN');
    return (
      <Screen footer={<Button label={way} onPress={this.leave} />}>
        <EmptyState
          scene="trouble"
          message={t('SCREEN_FAILED')}
          description={t('SCREEN_FAILED_DESCRIPTION')}
        />
      </Screen>
    );
  }
}

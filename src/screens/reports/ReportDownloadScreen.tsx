import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Banner } from '@/components/Banner';
import { Button } from '@/components/Button';
import { EmptyState } from '@/components/EmptyState';
import { Header } from '@/components/Header';
import { useActionRunner } from '@/components/hooks/useActionRunner';
import { Screen } from '@/components/Screen';
import { spacing } from '@/components/theme';
import { OFFBOARDING_EVENT_INFO } from '@/constants/analyticsEventsOfSignedInUsers';
import {
  canExportAsPdf,
  type Report,
  savePdf,
  saveSpreadsheet,
  startPdfJob,
} from '@/core/reports/reportFiles';
import { registerForPushNotifications } from '@/core/session/startAndEndSession';
import { useTranslate } from '@/localization/i18n';
import { getOffBoarding } from '@/services/analytics/trackEvent';
import { isOnline } from '@/services/http/hasNetworkConnection';
import { useUser } from '@/store/ranchDataHooks';
import { useAppDispatch, useAppSelector } from '@/store/store';
import { useParams } from '../navigation';
import { usePdfReportStatus } from './usePdfReportStatus';

/**
 * Returns the report that the screen shows. If the screen was opened by a push notification, some
 * properties of the report are missing and are taken from the stored list of reports.
 */
function useReport(): Report {
  const { reportId: id = 0, reportName, reportUrl, reportType } = useParams('ReportsInventory');
  const activity = useAppSelector(({ reports }) => reports.activitiesReports?.activitiesReports);
  const cattle = useAppSelector(({ reports }) => reports.cattleReports?.cattleReports);
  const type = reportType === 'activities' ? 'activities' : 'cattle';
  const listed = (type === 'activities' ? activity : cattle)?.find((report) => report.id === id);
  return {
    type,
    id,
    name: reportName ?? listed?.name ?? '',
    url: reportUrl ?? listed?.url ?? '',
    activityTypeId: activity?.find((report) => report.id === id)?.activityTypeId,
  };
}

/**
 * Screen for downloading a report. A spreadsheet is available at once, a PDF only after the server
 * has created it.
 */
export function ReportDownloadScreen() {
  const t = useTranslate();
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const { jobId, attachmentUrl } = useParams('ReportsInventory');
  const report = useReport();
  const user = useUser();
  const ranch = useAppSelector((state) => state.user.ranch);
  const spreadsheet = useActionRunner();
  const pdfRequest = useActionRunner();
  /**
   * True if the PDF could not be downloaded. The server may have deleted it, so users can request
   * another one.
   */
  const [downloadFailed, setDownloadFailed] = useState(false);
  const pdf = usePdfReportStatus(report.id, {
    jobId,
    address: attachmentUrl,
    onReady: () => pdfRequest.say(t('PDF_GENERATED_SUCCESSFULLY')),
  });

  /**
   * Runs the function `work`. If it fails, the user sees a translated message instead of the
   * original error.
   */
  const withTranslatedErrors = async (work: () => Promise<unknown>) => {
    if (!(await isOnline())) throw new Error(t('CONNECTION_ERROR'));
    await work().catch((failure) => {
      console.log('reports: file', failure);
      throw new Error(t('ERROR_DOWNLOADING_FILE'));
    });
  };

  const generate = () => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.reports_download_pdf);
    spreadsheet.clearError();
    return pdfRequest.attempt('reports: order', async () => {
      if (!(await isOnline())) throw new Error(t('CONNECTION_ERROR'));
      if (!(await canExportAsPdf(report))) throw new Error(t('PDF_FILE_DOWNLOAD_ERROR_LIMIT'));
      // Registers the phone for push notifications, because the server sends one when the PDF of
      // the report is ready.
      await dispatch(registerForPushNotifications());
      pdf.startPolling(await startPdfJob(report));
      setDownloadFailed(false);
    });
  };

  const download = async () => {
    spreadsheet.clearError();
    const saved = await pdfRequest.attempt('reports: download', () =>
      withTranslatedErrors(() => savePdf(report, pdf.address ?? '')),
    );
    setDownloadFailed(!saved);
    if (!saved) return;
    pdf.reset();
    pdfRequest.say(t('REPORTS_DOWNLOADED_SUCCESSFULLY'));
  };

  const saveAsSheet = async () => {
    getOffBoarding(OFFBOARDING_EVENT_INFO.reports_download_excel);
    pdfRequest.clearError();
    const author = { ranch: ranch?.name ?? '', user: user.fullName };
    const saved = await spreadsheet.attempt('reports: spreadsheet', () =>
      withTranslatedErrors(() => saveSpreadsheet(report, author)),
    );
    if (saved) spreadsheet.say(t('REPORTS_DOWNLOADED_SUCCESSFULLY'));
  };

  return (
    <Screen
      header={<Header title={report.name || t('REPORTS')} onBack={navigation.goBack} />}
      toast={pdfRequest.toast ?? spreadsheet.toast}
    >
      {pdf.inProgress && <Banner icon="withdrawal" text={t('FILE_IN_PROCESS_MESSAGE')} />}
      {pdf.failed && <Banner icon="warning" text={t('PDF_FAILED')} />}
      <EmptyState
        illustration="list"
        message={t('AVAILABLE_ON_WEB_APPLICATION')}
        description={t('AVAILABLE_ON_WEB_APPLICATION_DESCRIPTION')}
        action={
          <View style={styles.buttons}>
            {pdf.address && (
              <Button
                label={t('READY_TO_DOWNLOAD')}
                loading={pdfRequest.busy}
                onPress={() => void download()}
              />
            )}
            {(!pdf.address || downloadFailed) && (
              <Button
                look={pdf.address ? 'secondary' : 'primary'}
                label={t('GENERATE_PDF_REPORT')}
                loading={pdfRequest.busy || pdf.inProgress}
                onPress={() => void generate()}
              />
            )}
            <Button
              look="secondary"
              label={t('DOWNLOAD_EXCEL_REPORT')}
              loading={spreadsheet.busy}
              onPress={() => void saveAsSheet()}
            />
          </View>
        }
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  buttons: { alignSelf: 'stretch', gap: spacing.m },
});

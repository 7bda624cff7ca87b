import { useEffect, useEffectEvent, useState } from 'react';
import { getPdfCreationStatus } from '@/core/reports/reportFiles';
import { isRejectedByServer } from '@/services/http/responseEnvelopeAndErrors';
import { useAppDispatch, useAppSelector } from '@/store/store';

const POLL_INTERVAL_MS = 5000;

interface Options {
  /**
   * `jobId` identifies the server's job that creates the PDF, and `address` is the URL of the
   * finished PDF. Both are set only if a push notification opened the screen.
   */
  jobId?: number | string;
  address?: string;
  onReady: () => void;
}

/**
 * Asks the server regularly whether the PDF of a report is ready. The user may have requested the
 * PDF when the screen was open before.
 */
export function usePdfReportStatus(
  reportId: number,
  { jobId, address: initialAddress, onReady }: Options,
) {
  const dispatch = useAppDispatch();
  const jobs = useAppSelector(({ reports }) => reports.pdfReportDetails);
  const [address, setAddress] = useState(initialAddress);
  const [jobFromNotification, setJobFromNotification] = useState(jobId);
  const [failed, setFailed] = useState(false);
  const requestedJob = jobs.findLast(({ pdfReportId }) => pdfReportId === reportId)?.pdfReportJobId;
  const job = address ? undefined : (requestedJob ?? jobFromNotification);
  const reset = () => {
    setAddress(undefined);
    setJobFromNotification(undefined);
    const reportDetails = jobs.filter(({ pdfReportId }) => pdfReportId !== reportId);
    dispatch({ type: 'UPDATE_CATTLE_PDF_REPORTS_SUCCESS', payload: { reportDetails } });
  };
  const reportReady = useEffectEvent(onReady);
  const reportFailure = useEffectEvent(() => {
    reset();
    setFailed(true);
  });

  useEffect(() => {
    if (job === undefined) return;
    let stopped = false;
    let timer: ReturnType<typeof setTimeout>;
    const poll = async () => {
      const progress = await getPdfCreationStatus(Number(job)).catch((failure) => {
        console.log('reports: progress', failure);
        // If the server rejects the request, the app stops asking for the PDF. After a connection
        // error, it continues.
        return { failed: isRejectedByServer(failure), address: undefined };
      });
      if (stopped) return;
      if (progress.failed) return reportFailure();
      if (progress.address) {
        setAddress(progress.address);
        return reportReady();
      }
      timer = setTimeout(poll, POLL_INTERVAL_MS);
    };
    timer = setTimeout(poll, POLL_INTERVAL_MS);
    return () => {
      stopped = true;
      clearTimeout(timer);
    };
  }, [job]);

  return {
    address,
    failed,
    inProgress: job !== undefined,
    /** Call this function after the PDF was downloaded, so that users can request another one. */
    reset,
    startPolling(pdfReportJobId: number) {
      setFailed(false);
      setAddress(undefined);
      const reportDetails = { pdfReportId: reportId, pdfReportJobId: String(pdfReportJobId) };
      dispatch({ type: 'GET_CATTLE_PDF_REPORTS_SUCCESS', payload: { reportDetails } });
    },
  };
}

import { useEffect, useEffectEvent, useState } from 'react';
import { getPdfProgress } from '@/core/reports/reportFiles';
import { isRejected } from '@/services/http/responseEnvelope';
import { useAppDispatch, useAppSelector } from '@/store/store';

const ASK_EVERY_MS = 5000;

interface Given {
  /** What the push said that brought somebody here. */
  jobId?: number | string;
  address?: string;
  onReady: () => void;
}

/** Follows the writing of a report's PDF, also one that was ordered on an earlier visit. */
export function usePdfStatus(reportId: number, { jobId, address: given, onReady }: Given) {
  const dispatch = useAppDispatch();
  const jobs = useAppSelector(({ reports }) => reports.pdfReportDetails);
  const [address, setAddress] = useState(given);
  const [pushed, setPushed] = useState(jobId);
  const [failed, setFailed] = useState(false);
  const ordered = jobs.findLast(({ pdfReportId }) => pdfReportId === reportId)?.pdfReportJobId;
  const job = address ? undefined : (ordered ?? pushed);
  const forget = () => {
    setAddress(undefined);
    setPushed(undefined);
    const reportDetails = jobs.filter(({ pdfReportId }) => pdfReportId !== reportId);
    dispatch({ type: 'UPDATE_CATTLE_PDF_REPORTS_SUCCESS', payload: { reportDetails } });
  };
  const ready = useEffectEvent(onReady);
  const lost = useEffectEvent(() => {
    forget();
    setFailed(true);
  });

  useEffect(() => {
    if (job === undefined) return;
    let over = false;
    let timer: ReturnType<typeof setTimeout>;
    const ask = async () => {
      const found = await getPdfProgress(Number(job)).catch((failure) => {
        console.log('reports: progress', failure);
        // On a weak line it is asked again.
        return { failed: isRejected(failure), address: undefined };
      });
      if (over) return;
      if (found.failed) return lost();
      if (found.address) {
        setAddress(found.address);
        return ready();
      }
      timer = setTimeout(ask, ASK_EVERY_MS);
    };
    timer = setTimeout(ask, ASK_EVERY_MS);
    return () => {
      over = true;
      clearTimeout(timer);
    };
  }, [job]);

  return {
    address,
    failed,
    writing: job !== undefined,
    /** The PDF is on the phone: another one can be ordered. */
    forget,
    follow(pdfReportJobId: number) {
      setFailed(false);
      setAddress(undefined);
      const reportDetails = { pdfReportId: reportId, pdfReportJobId: String(pdfReportJobId) };
      dispatch({ type: 'GET_CATTLE_PDF_REPORTS_SUCCESS', payload: { reportDetails } });
    },
  };
}

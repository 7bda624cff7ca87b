/** Reports, films, figures and feedback, as they travel. */

/** Asks for the first row only: is there anything to report? */
export interface ReportAvailabilityQuery {
  ReportConfigId: number;
  PerPage: 1;
  PageNo: 1;
  SortBy: string;
}

/** Whether a report has anything in it. */
export interface ReportAvailability {
  allowPdfExport: boolean;
  count?: number;
}

export interface PdfReportRequest {
  reportId: number;
  reportName: string;
  url: string;
  searchFilter: string;
  sortBy: string | null;
  sortDirection: number;
  filterJson: string;
  reportType: string;
  /** Comes back with the push that says that the report is ready. */
  notificationParams: Record<string, unknown>;
}

export interface JobProgress {
  queueState: string;
  jobResult: { URL: string };
}

export interface VideoCategory {
  categoryTitle: string;
  combinedCategories: string[];
  videos: { id: number; title: string; categories: string[]; videoUrl: string }[];
}

export interface MilkProductionRecord {
  id: number;
  /** Which period the bar belongs to. */
  filterOption: number;
  title: string;
  topPerformingCow: string | null;
  topPerformingCowMilkYield: number;
  averageMilk: number;
  data: { value: number }[];
}

interface FeedbackOption {
  id: number;
  name: string;
}

export interface ContactReasonRecord extends FeedbackOption {
  isHidden: boolean;
  feedbackOptions: (FeedbackOption & { childOptions: FeedbackOption[] })[];
}

/** Requests and responses for reports, videos, milk production and feedback. */

/** Requests only the first row of a report, to find out whether the report contains data. */
export interface ReportAvailabilityQuery {
  ReportConfigId: number;
  PerPage: 1;
  PageNo: 1;
  SortBy: string;
}

/** Tells whether a report contains data. */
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
  /** The server sends this object back in the push notification that reports the finished file. */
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
  /** Id of the period that this bar of the chart shows. */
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

/** Requests to the server and its responses for reports, videos, milk production and feedback. */

/**
 * Requests only the first row of a report, to find out whether the server can export the report as
 * a PDF.
 */
export interface ReportAvailabilityQuery {
  ReportConfigId: number;
  PerPage: 1;
  PageNo: 1;
  SortBy: string;
}

/** The server's answer to the question whether a report can be exported as a PDF. */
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
  /**
   * Data by which the app recognizes the report. When the PDF file is ready, the server sends this
   * data back in a push notification.
   */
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
  /** Server id of the period, such as a month, that a bar of the milk production chart shows. */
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

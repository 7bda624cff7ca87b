/**
 * Values in requests for PDF reports: categories, sort fields, and the state of a finished report.
 */
export const pdfReport = {
  cattle: 'cattle',
  visualId: 'VisualId',
  activities: 'activities',
  earTag: 'EarTag',
  succeeded: 'Succeeded',
} as const;

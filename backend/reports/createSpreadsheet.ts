import writeExcelFile from 'write-excel-file/node';
import type { ReportCell, ReportTable } from './reportTables';

const bold = (value: ReportCell) => ({ value, fontWeight: 'bold' as const });

/**
 * Cell format that shows two decimals. The cell still contains the exact number, so that the shares
 * of a cost add up to the total.
 */
const numberCell = (value: ReportCell) =>
  typeof value === 'number' && !Number.isInteger(value) ? { value, format: '0.00' } : { value };

/** Creates an Excel file (.xlsx) with one table. */
export const createSpreadsheet = ({ title, origin, rows: [titles = [], ...rows] }: ReportTable) => {
  const head = [[bold(title)], [{ value: origin }], [], titles.map(bold)];
  return writeExcelFile([...head, ...rows.map((row) => row.map(numberCell))], {
    sheet: 'Report',
    stickyRowsCount: head.length,
    columns: titles.map(() => ({ width: 18 })),
  }).toBuffer();
};

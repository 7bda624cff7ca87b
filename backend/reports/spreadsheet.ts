import writeExcelFile from 'write-excel-file/node';
import type { ReportCell, ReportTable } from './reportTables';

const bold = (value: ReportCell) => ({ value, fontWeight: 'bold' as const });

/** Exact, since the shares of a cost have to add up to it, and easy to read. */
const figure = (value: ReportCell) =>
  typeof value === 'number' && !Number.isInteger(value) ? { value, format: '0.00' } : { value };

/** An .xlsx file of one sheet. */
export const createSpreadsheet = ({ title, origin, rows: [titles = [], ...rows] }: ReportTable) => {
  const head = [[bold(title)], [{ value: origin }], [], titles.map(bold)];
  return writeExcelFile([...head, ...rows.map((row) => row.map(figure))], {
    sheet: 'Report',
    stickyRowsCount: head.length,
    columns: titles.map(() => ({ width: 18 })),
  }).toBuffer();
};

import writeExcelFile from 'write-excel-file/node';

export type Cell = string | number;

/** An .xlsx file of one sheet, whose first row names the columns. */
export const spreadsheet = ([titles = [], ...rows]: Cell[][]): Promise<Buffer> =>
  writeExcelFile([titles.map((value) => ({ value, fontWeight: 'bold' as const })), ...rows], {
    sheet: 'Report',
    stickyRowsCount: 1,
    columns: titles.map(() => ({ width: 18 })),
  }).toBuffer();

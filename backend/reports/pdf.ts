const LINES_A_PAGE = 48;

const escaped = (text: string) => text.replace(/[()\\]/g, '\\$&').replace(/[^ -~]/g, '?');

const pages = (lines: string[]) =>
  Array.from({ length: Math.ceil(lines.length / LINES_A_PAGE) || 1 }, (_, index) =>
    lines.slice(index * LINES_A_PAGE, (index + 1) * LINES_A_PAGE),
  );

/** A PDF of plain lines of text, as many to a page as fit. */
export const pdf = (lines: string[]) => {
  const FONT = 3;
  const sheets = pages(lines).map((page, index) => {
    const text = page.map((line) => `(${escaped(line)}) '`).join('\n');
    const stream = `BT /F 10 Tf 15 TL 50 800 Td\n${text}\nET`;
    const id = FONT + 1 + 2 * index;
    return {
      id,
      objects: [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${id + 1} 0 R /Resources << /Font << /F ${FONT} 0 R >> >> >>`,
        `<< /Length ${stream.length} >>\nstream\n${stream}\nendstream`,
      ],
    };
  });
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Count ${sheets.length} /Kids [${sheets.map(({ id }) => `${id} 0 R`).join(' ')}] >>`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    ...sheets.flatMap((sheet) => sheet.objects),
  ];
  let file = '%PDF-1.4\n';
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const table = file.length;
  const size = objects.length + 1;
  file += `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  file += `trailer << /Size ${size} /Root 1 0 R >>\nstartxref\n${table}\n%%EOF\n`;
  return Buffer.from(file, 'latin1');
};

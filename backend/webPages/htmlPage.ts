interface Page {
  title: string;
  text: string;
  language?: string;
  /** HTML code that is added below the text of the page. */
  end?: string;
}

/**
 * Returns the HTML code of a simple web page. The title and text are not escaped, so they must not
 * contain user input.
 */
export const createHtmlPage = ({ title, text, language = 'en', end = '' }: Page) => `<!doctype html>
<html lang="${language}">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${title}</title>
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-content: center; justify-items: center;
    font: 16px/1.5 Rubik, system-ui, sans-serif; color: #14213d; text-align: center; }
  h1 { font-size: 22px; font-weight: 500; margin: 0 20px 8px; }
  p { margin: 0 20px 28px; max-width: 34em; }
  a { display: block; min-width: 240px; padding: 14px 24px; border-radius: 99px; background: #1f5fd0;
    color: #fff; text-decoration: none; font-weight: 500; }
</style>
<h1>${title}</h1>
<p>${text}</p>
${end}`;

/*
 * Times the import from the choice of a file until its name shows in the dialog, in a slowed-down
 * browser. The CSV text is built once, when the module loads, and is uploaded three times through
 * the same open dialog. A listener inside the page leaves each time in `window.previewMs`, where
 * the benchmark picks it up for the report.
 */
import { medianAndWorst, type Report } from './figures.ts';
import { openSignedIn } from './signedIn.ts';
import { type BrowserSetup, withSlowPage } from './slowBrowser.ts';

const rowCount = 5_000;
/**
 * The remainder keeps three digits after the thousands dot: row 905 costs R$ 1.105,90 and has 25
 * in stock.
 */
const productRow = (_: unknown, at: number) =>
  `Legging cintura alta ${at};R$ 1.${100 + (at % 900)},90;35,00;LEG-${at};${7_890_000_000_000 + at};Leggings;${at % 40}`;
const rows = Array.from({ length: rowCount }, productRow);
const csv = ['nome;preço;custo;código;código de barras;categoria;estoque', ...rows].join('\n');

/** Measures how long the import of a spreadsheet with 5,000 products takes to show its preview. */
export async function benchSpreadsheet(app: string, setup: BrowserSetup): Promise<Report> {
  return withSlowPage(setup, async ({ page }) => {
    await openSignedIn(page, app, '/produtos');
    await page.getByRole('button', { name: 'Mais opções' }).click({ timeout: 60_000 });
    await page.getByRole('menuitem', { name: 'Importar planilha' }).click();

    const times: number[] = [];
    for (const name of ['primeira.csv', 'segunda.csv', 'terceira.csv']) {
      // Must run before the file is set, or the change event is missed. Clearing `previewMs` keeps
      // the wait below from returning the previous round's time. The file names must differ,
      // because `look` stops as soon as the dialog contains the name.
      await page.evaluate(`
        window.previewMs = undefined;
        addEventListener('change', ({ timeStamp }) => {
          const look = () => {
            const isShown = document.querySelector('[role=dialog]').textContent.includes('${name}');
            if (isShown) window.previewMs = performance.now() - timeStamp;
            else requestAnimationFrame(look);
          };
          look();
        }, { capture: true, once: true });
      `);
      const file = { name, mimeType: 'text/csv', buffer: Buffer.from(csv) };
      await page.locator('input[type=file]').setInputFiles(file);
      const preview = await page.waitForFunction(() => window.previewMs);
      times.push((await preview.jsonValue()) ?? Number.NaN);
      await page.getByText('5.000 prontos').waitFor();
    }
    return {
      title: 'Planilha de 5.000 produtos',
      rows: [{ what: 'lida e conferida, até a prévia', ...medianAndWorst(times) }],
    };
  });
}

declare global {
  interface Window {
    previewMs?: number;
  }
}

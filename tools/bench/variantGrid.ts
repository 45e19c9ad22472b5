/*
 * Enters two options for a new product in a slowed-down browser, then times typing in the
 * resulting grid. The price, SKU and barcode fields of three different variants are measured one
 * after another. Their times go into one list, so the report has a single row for all of them.
 */
import { medianAndWorst, type Report } from './figures.ts';
import { keysToFrames } from './keysToFrames.ts';
import { openSignedIn } from './signedIn.ts';
import { type BrowserSetup, withSlowPage } from './slowBrowser.ts';

/**
 * `upTo(3)` gives "1;2;3", so that a single fill and Enter enters all values of an option.
 */
const upTo = (count: number) => Array.from({ length: count }, (_, at) => at + 1).join(';');
/** Two options with 300 combinations, the largest number that a product can have. */
const options = [
  { name: 'Numeração', values: upTo(20) },
  { name: 'Modelo', values: upTo(15) },
];

/** Measures how long a typed digit takes to appear in a grid of 300 variants. */
export async function benchVariantGrid(app: string, setup: BrowserSetup): Promise<Report> {
  return withSlowPage(setup, async ({ page }) => {
    await openSignedIn(page, app, '/produtos/novo');
    for (const { name, values } of options) {
      // Without `exact`, the name would also match buttons whose longer name contains this word.
      await page.getByRole('button', { name: 'Adicionar', exact: true }).click({ timeout: 60_000 });
      await page.getByRole('button', { name, exact: true }).click();
      const field = page.getByLabel(`Adicionar valor de ${name}`);
      await field.fill(values);
      await field.press('Enter');
    }

    const times = [
      ...(await keysToFrames(page, 'Preço de 1 / 1')),
      ...(await keysToFrames(page, 'SKU de 1 / 2')),
    ];
    await page.getByText('Preço vazio = mesmo preço do produto.').scrollIntoViewIfNeeded();
    // The label names the last value of both options, in the order in which they were added.
    times.push(...(await keysToFrames(page, 'Código de barras de 20 / 15')));
    return {
      title: 'Digitação na grade de 300 variações',
      rows: [{ what: 'tecla até aparecer na tela', ...medianAndWorst(times) }],
    };
  });
}

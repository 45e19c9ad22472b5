import { desktopBridge } from '../platform/shells.ts';
import { escapeHtml } from './escapeHtml.ts';
import { withTimeout } from './withTimeout.ts';

interface PrintJob {
  /** Plain text. */
  title: string;
  /** HTML of the app's own making. */
  body: string;
  /** Nothing of the app's look goes along but its typeface: these are all rules there are. */
  styles: string;
  /** Of the roll in a receipt printer. */
  widthMm?: number | undefined;
}

/**
 * Prints something apart from the page that shows it: through the desktop shell, else through the print dialog.
 * Ends when it was handed over.
 */
export async function printMarkup({ title, body, styles, widthMm }: PrintJob): Promise<void> {
  const html = (head = '') =>
    `<!doctype html><html lang="pt-BR"><head><meta charset="utf-8"><title>${escapeHtml(title)}</title>${head}</head><body>${body}</body></html>`;

  if (desktopBridge?.printHtml) {
    const options = widthMm === undefined ? {} : { widthMm };
    await desktopBridge.printHtml(html(`<style>${styles}</style>`), options);
    return;
  }

  const frame = document.createElement('iframe');
  frame.ariaHidden = 'true';
  frame.tabIndex = -1;
  frame.style.cssText = 'position: fixed; right: 0; bottom: 0; width: 0; height: 0; border: 0';
  document.body.append(frame);
  const page = frame.contentDocument;
  const view = page?.defaultView;
  if (!page || !view) {
    frame.remove();
    throw new Error('Não foi possível abrir a impressão.');
  }

  page.open();
  page.write(html());
  page.close();
  // The security policy of the app holds in the frame too, and allows no `<style>` elements.
  const sheet = new view.CSSStyleSheet();
  sheet.replaceSync(typefaces() + styles);
  page.adoptedStyleSheets = [sheet];

  await whenLoaded(page.images);
  // A page in the typeface of the browser is better than none.
  await withTimeout(page.fonts.ready);
  // Some browsers go on while their print dialog is open, and need the frame for as long.
  setTimeout(() => frame.remove(), 60_000);
  view.focus();
  view.print();
}

/** Extensions may add sheets of other addresses, which can't be read. */
const typefaces = () =>
  [...document.styleSheets]
    .filter(({ href }) => !href || new URL(href).origin === location.origin)
    .flatMap(({ cssRules }) => [...cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .map(({ cssText }) => cssText)
    .join('');

/** Pictures that fail are left out. Without any, the page gets a moment to be laid out. */
async function whenLoaded(images: Iterable<HTMLImageElement>) {
  const pending = [...images].filter((image) => !image.complete);
  if (pending.length === 0) await new Promise((resolve) => setTimeout(resolve, 50));
  await Promise.all(
    pending.map(
      (image) =>
        new Promise((resolve) => {
          image.addEventListener('load', resolve);
          image.addEventListener('error', resolve);
        }),
    ),
  );
}

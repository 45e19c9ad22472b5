import { desktopBridge } from '../platform/shells.ts';
import { escapeHtml } from './escapeHtml.ts';
import { withTimeout } from './withTimeout.ts';

interface PrintJob {
  /** Title of the document, as plain text. */
  title: string;
  /** Content of the document as HTML. Texts in it must be escaped already. */
  body: string;
  /** All CSS rules of the document. The app's own style sheets don't apply to it. */
  styles: string;
  /** Width of the paper roll in a receipt printer. Absent: the document isn't printed on a roll. */
  widthMm?: number | undefined;
}

/**
 * Prints an HTML document instead of the current page, through the desktop app or the browser's print dialog. Resolves
 * once the desktop app or the print dialog has received the document.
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
  // The app's security policy also applies inside the frame, and forbids `<style>` elements.
  const sheet = new view.CSSStyleSheet();
  sheet.replaceSync(typefaces() + styles);
  page.adoptedStyleSheets = [sheet];

  await whenLoaded(page.images);
  // When the app's fonts take too long, the document is printed in the browser's own font.
  await withTimeout(page.fonts.ready);
  // The frame is removed late: some browsers don't wait in `print()`, but need the frame until their print dialog
  // closes.
  setTimeout(() => frame.remove(), 60_000);
  view.focus();
  view.print();
}

/**
 * Returns the app's `@font-face` rules. Style sheets of other origins are skipped, since they can't be read; browser
 * extensions may add some.
 */
const typefaces = () =>
  [...document.styleSheets]
    .filter(({ href }) => !href || new URL(href).origin === location.origin)
    .flatMap(({ cssRules }) => [...cssRules])
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .map(({ cssText }) => cssText)
    .join('');

/**
 * Waits until all images have loaded or failed. Without images, waits 50 ms for the browser to lay out the document.
 */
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

import { desktopBridge } from '../platform/shells.ts';

interface PrintJob {
  title: string;
  /** HTML of the app's own making. */
  body: string;
  /** Nothing of the app's look goes along: these are all rules there are. */
  styles: string;
  /** Of the roll in a receipt printer. */
  widthMm?: number | undefined;
}

/** Prints something apart from the page that shows it: through the desktop shell, else through the print dialog. */
export function printMarkup({ title, body, styles, widthMm }: PrintJob) {
  const html = (head = '') =>
    `<!doctype html><html lang="pt-BR"><head><meta charset="utf-8"><title>${title}</title>${head}</head><body>${body}</body></html>`;

  if (desktopBridge?.printHtml) {
    // The shell tells the user by itself what became of it.
    desktopBridge
      .printHtml(html(`<style>${styles}</style>`), widthMm === undefined ? {} : { widthMm })
      .catch(() => {});
    return;
  }

  const frame = document.createElement('iframe');
  frame.ariaHidden = 'true';
  frame.tabIndex = -1;
  frame.style.cssText = 'position: fixed; right: 0; bottom: 0; width: 0; height: 0; border: 0';
  document.body.append(frame);
  const page = frame.contentDocument;
  const view = page?.defaultView;
  if (!page || !view) return frame.remove();

  page.open();
  page.write(html());
  page.close();
  // The security policy of the app holds in the frame too, and allows no `<style>` elements.
  const sheet = new view.CSSStyleSheet();
  sheet.replaceSync(styles);
  page.adoptedStyleSheets = [sheet];

  whenLoaded(page.images).then(() => {
    view.focus();
    view.print();
    setTimeout(() => frame.remove(), 2_000);
  });
}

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

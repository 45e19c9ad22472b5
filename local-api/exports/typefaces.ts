import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { create, type Font } from 'fontkit';

declare global {
  namespace PDFKit.Mixins {
    interface PDFFont {
      /** Sets the font to an object that fontkit has loaded. PDFKit supports this, but its types don't declare it. */
      font(typeface: Font): this;
    }
  }
}

export const regular = withEvenFigures('geist-latin-400-normal');
export const bold = withEvenFigures('geist-latin-600-normal');

/**
 * Loads a font in which all digits have the same width, so that "1.111,11" is as wide as "2.222,22". Choosing these
 * digits for each text instead would bypass the library's cache of text widths and take twice as long.
 */
function withEvenFigures(name: string): Font {
  const { resolve } = createRequire(import.meta.url);
  const font = create(readFileSync(resolve(`@fontsource/geist/files/${name}.woff`)));
  if ('fonts' in font) throw new Error(`${name} is more than one typeface`);
  const layout = font.layout.bind(font);
  font.layout = (text: string) => layout(text, ['tnum']);
  return font;
}

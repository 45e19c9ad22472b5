import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { create, type Font } from 'fontkit';

declare global {
  namespace PDFKit.Mixins {
    interface PDFFont {
      /** Takes an opened typeface as well, though its own types don't say so. */
      font(typeface: Font): this;
    }
  }
}

export const regular = withEvenFigures('geist-latin-400-normal');
export const bold = withEvenFigures('geist-latin-600-normal');

/**
 * Its figures are all of one width, so that "1.111,11" is as wide as "2.222,22". To ask for them with each text would
 * keep its width from being remembered, and take twice as long.
 */
function withEvenFigures(name: string): Font {
  const { resolve } = createRequire(import.meta.url);
  const font = create(readFileSync(resolve(`@fontsource/geist/files/${name}.woff`)));
  if ('fonts' in font) throw new Error(`${name} is more than one typeface`);
  const layout = font.layout.bind(font);
  font.layout = (text: string) => layout(text, ['tnum']);
  return font;
}

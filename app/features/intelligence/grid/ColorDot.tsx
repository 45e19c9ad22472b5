/** Colours by the beginning of their names. The first match counts. */
const swatches: readonly (readonly [name: RegExp, color: string])[] = [
  [/^(preto|preta|black)/i, '#16161d'],
  [/^(branc|off.?white|gelo)/i, '#f4f2ee'],
  [/^(cinza|grafite|chumbo)/i, '#6b6f78'],
  [/^(azul marinho|marinho)/i, '#1e2a4a'],
  [/^azul/i, '#3a6fd8'],
  [/^(verde menta|menta)/i, '#8fd8bd'],
  [/^(verde militar|militar|oliva)/i, '#5d6b3a'],
  [/^verde/i, '#2f8f5b'],
  [/^(rosa|pink)/i, '#ec8fb3'],
  [/^(lilás|lilas|lavanda)/i, '#b7a2dd'],
  [/^(roxo|uva)/i, '#6c3fa8'],
  [/^vermelh/i, '#d23a3a'],
  [/^(vinho|bordô|bordo|marsala)/i, '#7a2333'],
  [/^(laranja|terracota|ferrugem)/i, '#d9733b'],
  [/^(amarel|mostarda)/i, '#e6b93a'],
  [/^(bege|nude|areia|caramelo)/i, '#d8bf9f'],
  [/^(marrom|chocolate|café|cafe)/i, '#6b4a33'],
];

const manyColors = 'conic-gradient(#ec8fb3, #b7a2dd, #3a6fd8, #8fd8bd, #e6b93a, #ec8fb3)';

/** Shows a dot in the colour with this name. Prints and unknown names get a dot with many colours. */
export function ColorDot({ value }: { value: string }) {
  return (
    <span
      aria-hidden="true"
      className="size-4 shrink-0 rounded-full inset-ring inset-ring-line-strong"
      style={{ background: gridColorSwatch(value) ?? manyColors }}
    />
  );
}

export function gridColorSwatch(name: string): string | undefined {
  return swatches.find(([pattern]) => pattern.test(name.trim()))?.[1];
}

/** Formats a variant's name for lines that use " · " as separator: "Preto / 37/38" becomes "Preto · 37/38". */
export const variantText = (name: string | null | undefined) =>
  name?.replaceAll(' / ', ' · ') ?? null;

interface Named {
  name: string;
  variantName?: string | null | undefined;
}

/** Formats product and variant for receipts and messages: "Sandália (Preto / 37/38)". */
export const goodsName = ({ name, variantName }: Named): string =>
  variantName ? `${name} (${variantName})` : name;

/** Formats product and variant for the counter: "Sandália (Preto · 37/38)". */
export const posGoodsName = ({ name, variantName }: Named): string =>
  goodsName({ name, variantName: variantText(variantName) });

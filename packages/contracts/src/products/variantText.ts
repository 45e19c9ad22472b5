/** A variant's name in a line of facts: "Preto / 37/38" → "Preto · 37/38". */
export const variantText = (name: string | null | undefined) =>
  name?.replaceAll(' / ', ' · ') ?? null;

interface Named {
  name: string;
  variantName?: string | null | undefined;
}

/** "Sandália (Preto / 37/38)": on receipts and in messages. */
export const goodsName = ({ name, variantName }: Named): string =>
  variantName ? `${name} (${variantName})` : name;

/** "Sandália (Preto · 37/38)": at the counter. */
export const goodsText = ({ name, variantName }: Named): string =>
  goodsName({ name, variantName: variantText(variantName) });

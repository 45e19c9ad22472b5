/** A variant's name in a line of facts: "Preto / 37/38" → "Preto · 37/38". */
export const variantText = (name: string | null | undefined) =>
  name?.replaceAll(' / ', ' · ') ?? null;

interface Named {
  name: string;
  variantName?: string | null | undefined;
}

/** "Sandália (Preto · 37/38)". */
export function goodsName({ name, variantName }: Named): string {
  const variant = variantText(variantName);
  return variant ? `${name} (${variant})` : name;
}

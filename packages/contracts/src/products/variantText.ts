/** A variant's name in a line of facts: "Preto / 37/38" → "Preto · 37/38". */
export const variantText = (name: string | null | undefined) =>
  name?.replaceAll(' / ', ' · ') ?? null;

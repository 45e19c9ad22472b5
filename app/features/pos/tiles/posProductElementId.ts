/** Returns the HTML id of a product's tile or row. */
export const posProductElementId = (productId: string) => `pdv-produto-${productId}`;

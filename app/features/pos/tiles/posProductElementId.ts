/** Where the tile or row of a product is found on the page. */
export const posProductElementId = (productId: string) => `pdv-produto-${productId}`;

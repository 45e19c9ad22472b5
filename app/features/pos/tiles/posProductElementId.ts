/**
 * Derives a product's DOM id, which `ProductTile` sets on its button.
 */
export const posProductElementId = (productId: string) => `pdv-produto-${productId}`;

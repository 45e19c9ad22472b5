/** Id of the button that adds a partial payment. The button exists only while there is something to add. */
export const addButtonId = 'adicionar-parte';

export const mainButtonId = 'concluir-venda';

/**
 * Clicks the main button, for keyboard shortcuts. The button checks whether the sale can be completed, and says what is
 * missing.
 */
export const pressMainButton = () => document.getElementById(mainButtonId)?.click();

/** What adds a part of the sale, while there is one to add. */
export const addButtonId = 'adicionar-parte';

export const mainButtonId = 'concluir-venda';

/** For keys: the button alone knows whether the sale can be concluded, and tells what is missing. */
export const pressMainButton = () => document.getElementById(mainButtonId)?.click();

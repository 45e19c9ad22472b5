/** Thrown when a spreadsheet can't be read. The message is shown to the user. */
export class SheetError extends Error {
  override name = 'SheetError';
}

export const tooLarge = 'A planilha é grande demais. Divida-a em partes menores.';

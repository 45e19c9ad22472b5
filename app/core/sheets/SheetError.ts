/** Why a spreadsheet can't be read, in words for its user. */
export class SheetError extends Error {
  override name = 'SheetError';
}

export const tooLarge = 'A planilha é grande demais. Divida-a em partes menores.';

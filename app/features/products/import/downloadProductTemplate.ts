import { saveFile } from '#core/browser/saveFile.ts';

const lines = [
  'nome;preço;custo;código;código de barras;categoria;estoque',
  'Legging cintura alta preta;89,90;35,00;LEG-001;7891234567890;Leggings;10',
  'Top nadador;59,90;22,50;TOP-002;;Tops;5',
];

/** Downloads a CSV file with the column titles and two example products. */
export function downloadProductTemplate() {
  // Starts with a byte order mark, because Excel would otherwise misread accented letters.
  const text = `\ufeff${lines.map((line) => `${line}\n`).join('')}`;
  saveFile(new Blob([text], { type: 'text/csv;charset=utf-8' }), 'modelo-produtos-torvi.csv');
}

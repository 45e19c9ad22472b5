import { normalizeSearch, type UnitCode } from '@torvi/contracts';

/** Spellings that suppliers use for each unit. "LT" is missing, because it may mean a litre or a tin (lata). */
const spellings: Record<UnitCode, string> = {
  un: 'un und unid uni unidade unidades pc pcs pca peca pecas',
  kg: 'kg kgs kilo quilo quilos',
  g: 'g gr grs grama gramas',
  l: 'l litro litros',
  ml: 'ml mililitro',
  m: 'm mt mts metro metros',
  cx: 'cx cxa caixa caixas',
  pct: 'pct pcte pacote pacotes',
  par: 'par pares pr prs',
};

const codes = new Map(
  Object.entries(spellings).flatMap(([code, written]) =>
    written.split(' ').map((each) => [each, code] as const),
  ),
);

/** Returns the code of a unit: "un" for "UNID.", "cx" for "CX12". Unknown units keep their own name. */
export function unitCodeOf(written: string): string {
  const unit = normalizeSearch(written).replace(/\.$/, '');
  const [packed = unit] = /^(cx|caixa|pct|pacote)(?=\W*\w?\W*\d)/.exec(unit) ?? [];
  return codes.get(packed) ?? (unit.slice(0, 10) || 'un');
}

/** Returns how many pieces a unit such as "CX12", "CX C/12" or "DZ" contains. Null: the unit doesn't tell. */
export function piecesIn(written: string): number | null {
  const unit = normalizeSearch(written);
  if (/^(dz|duzia)/.test(unit)) return 12;
  const count = /^(?:cx|caixa|pct|pacote|fd|fardo)\W*c?\W*(\d{1,4})$/.exec(unit)?.[1];
  return Number(count) > 1 ? Number(count) : null;
}

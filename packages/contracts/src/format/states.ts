export type StateRegion = 'N' | 'NE' | 'CO' | 'SE' | 'S';

interface BrazilianState {
  name: string;
  region: StateRegion;
  /** State code of IBGE, the national statistics institute: two digits. */
  ibge: string;
}

export const brazilianStates = {
  AC: { name: 'Acre', region: 'N', ibge: '12' },
  AL: { name: 'Alagoas', region: 'NE', ibge: '27' },
  AP: { name: 'Amapá', region: 'N', ibge: '16' },
  AM: { name: 'Amazonas', region: 'N', ibge: '13' },
  BA: { name: 'Bahia', region: 'NE', ibge: '29' },
  CE: { name: 'Ceará', region: 'NE', ibge: '23' },
  DF: { name: 'Distrito Federal', region: 'CO', ibge: '53' },
  ES: { name: 'Espírito Santo', region: 'SE', ibge: '32' },
  GO: { name: 'Goiás', region: 'CO', ibge: '52' },
  MA: { name: 'Maranhão', region: 'NE', ibge: '21' },
  MT: { name: 'Mato Grosso', region: 'CO', ibge: '51' },
  MS: { name: 'Mato Grosso do Sul', region: 'CO', ibge: '50' },
  MG: { name: 'Minas Gerais', region: 'SE', ibge: '31' },
  PA: { name: 'Pará', region: 'N', ibge: '15' },
  PB: { name: 'Paraíba', region: 'NE', ibge: '25' },
  PR: { name: 'Paraná', region: 'S', ibge: '41' },
  PE: { name: 'Pernambuco', region: 'NE', ibge: '26' },
  PI: { name: 'Piauí', region: 'NE', ibge: '22' },
  RJ: { name: 'Rio de Janeiro', region: 'SE', ibge: '33' },
  RN: { name: 'Rio Grande do Norte', region: 'NE', ibge: '24' },
  RS: { name: 'Rio Grande do Sul', region: 'S', ibge: '43' },
  RO: { name: 'Rondônia', region: 'N', ibge: '11' },
  RR: { name: 'Roraima', region: 'N', ibge: '14' },
  SC: { name: 'Santa Catarina', region: 'S', ibge: '42' },
  SP: { name: 'São Paulo', region: 'SE', ibge: '35' },
  SE: { name: 'Sergipe', region: 'NE', ibge: '28' },
  TO: { name: 'Tocantins', region: 'N', ibge: '17' },
} as const satisfies Record<string, BrazilianState>;

export type StateCode = keyof typeof brazilianStates;

export const stateCodes = Object.keys(brazilianStates) as readonly StateCode[];

export function isStateCode(text: string): text is StateCode {
  return Object.hasOwn(brazilianStates, text);
}

/** Returns the code of a Brazilian state: " sp " → "SP". Null: no such state. */
export function normalizeUf(text: string | null | undefined): StateCode | null {
  const code = (text ?? '').trim().toUpperCase();
  return isStateCode(code) ? code : null;
}

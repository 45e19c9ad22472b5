import type { StateCode } from '../format/states.ts';

interface StateCapital {
  uf: StateCode;
  city: string;
  /** City code of IBGE, the national statistics institute: seven digits. */
  ibge: string;
  latitude: number;
  longitude: number;
}

export const stateCapitals: readonly StateCapital[] = [
  { uf: 'AC', city: 'Rio Branco', ibge: '1200401', latitude: -9.97499, longitude: -67.8243 },
  { uf: 'AL', city: 'Maceió', ibge: '2704302', latitude: -9.66599, longitude: -35.735 },
  { uf: 'AM', city: 'Manaus', ibge: '1302603', latitude: -3.11866, longitude: -60.0212 },
  { uf: 'AP', city: 'Macapá', ibge: '1600303', latitude: 0.034934, longitude: -51.0694 },
  { uf: 'BA', city: 'Salvador', ibge: '2927408', latitude: -12.9718, longitude: -38.5011 },
  { uf: 'CE', city: 'Fortaleza', ibge: '2304400', latitude: -3.71664, longitude: -38.5423 },
  { uf: 'DF', city: 'Brasília', ibge: '5300108', latitude: -15.7795, longitude: -47.9297 },
  { uf: 'ES', city: 'Vitória', ibge: '3205309', latitude: -20.3155, longitude: -40.3128 },
  { uf: 'GO', city: 'Goiânia', ibge: '5208707', latitude: -16.6864, longitude: -49.2643 },
  { uf: 'MA', city: 'São Luís', ibge: '2111300', latitude: -2.53874, longitude: -44.2825 },
  { uf: 'MG', city: 'Belo Horizonte', ibge: '3106200', latitude: -19.9102, longitude: -43.9266 },
  { uf: 'MS', city: 'Campo Grande', ibge: '5002704', latitude: -20.4486, longitude: -54.6295 },
  { uf: 'MT', city: 'Cuiabá', ibge: '5103403', latitude: -15.601, longitude: -56.0974 },
  { uf: 'PA', city: 'Belém', ibge: '1501402', latitude: -1.4554, longitude: -48.4898 },
  { uf: 'PB', city: 'João Pessoa', ibge: '2507507', latitude: -7.11509, longitude: -34.8641 },
  { uf: 'PE', city: 'Recife', ibge: '2611606', latitude: -8.04666, longitude: -34.8771 },
  { uf: 'PI', city: 'Teresina', ibge: '2211001', latitude: -5.09194, longitude: -42.8034 },
  { uf: 'PR', city: 'Curitiba', ibge: '4106902', latitude: -25.4195, longitude: -49.2646 },
  { uf: 'RJ', city: 'Rio de Janeiro', ibge: '3304557', latitude: -22.9129, longitude: -43.2003 },
  { uf: 'RN', city: 'Natal', ibge: '2408102', latitude: -5.79357, longitude: -35.1986 },
  { uf: 'RO', city: 'Porto Velho', ibge: '1100205', latitude: -8.76077, longitude: -63.8999 },
  { uf: 'RR', city: 'Boa Vista', ibge: '1400100', latitude: 2.82384, longitude: -60.6753 },
  { uf: 'RS', city: 'Porto Alegre', ibge: '4314902', latitude: -30.0318, longitude: -51.2065 },
  { uf: 'SC', city: 'Florianópolis', ibge: '4205407', latitude: -27.5945, longitude: -48.5477 },
  { uf: 'SE', city: 'Aracaju', ibge: '2800308', latitude: -10.9091, longitude: -37.0677 },
  { uf: 'SP', city: 'São Paulo', ibge: '3550308', latitude: -23.5329, longitude: -46.6395 },
  { uf: 'TO', city: 'Palmas', ibge: '1721000', latitude: -10.24, longitude: -48.3558 },
];

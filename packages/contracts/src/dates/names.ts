/** Short names of the weekdays, with Sunday first, as `weekdayIndex` counts them. */
export const WEEKDAY_SHORT: readonly string[] = 'Dom Seg Ter Qua Qui Sex Sáb'.split(' ');

export const WEEKDAY_LONG: readonly string[] = [
  'domingo',
  'segunda-feira',
  'terça-feira',
  'quarta-feira',
  'quinta-feira',
  'sexta-feira',
  'sábado',
];

export const MONTH_NAMES: readonly string[] = [
  'janeiro',
  'fevereiro',
  'março',
  'abril',
  'maio',
  'junho',
  'julho',
  'agosto',
  'setembro',
  'outubro',
  'novembro',
  'dezembro',
];

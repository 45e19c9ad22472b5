import { readStatement } from '@torvi/local-api/finance/statements/readStatement.ts';
import { medianAndWorst, type Report } from './figures.ts';

const rounds = 5;
const line = (_: unknown, at: number) =>
  `${String((at % 28) + 1).padStart(2, '0')}/03/2026;Pix recebido de cliente ${at};${at % 3 ? '' : '-'}${at + 1},90`;
const csv = ['Data;Histórico;Valor', ...Array.from({ length: 15_000 }, line)].join('\n');

/**
 * Measures how long the server takes to read a bank statement with 15,000 lines. It can't answer any other request
 * during that time.
 */
export function benchStatement(): Report {
  const file = new TextEncoder().encode(csv);
  const times = Array.from({ length: rounds }, () => {
    const start = performance.now();
    readStatement(file);
    return performance.now() - start;
  });
  return {
    title: 'Extrato em CSV com 15.000 linhas',
    rows: [{ what: 'lido pelo servidor', ...medianAndWorst(times) }],
  };
}

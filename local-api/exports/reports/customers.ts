/*
 * Defines the export of the store's listed customers with their contact data, purchases and fiado
 * balance. The stored customers serve as rows without a step in between, and the columns format
 * them. Two helpers below cover the values that need more than one field or a special case: the
 * date of birth and the address.
 */
import {
  formatCep,
  formatDayMonth,
  formatPhone,
  formatTaxId,
  joined,
  placeholderBirthYear,
} from '@torvi/contracts';
import { customers, type StoredCustomer } from '../../customers/customers.ts';
import { day, moment, money, quantity, report, text } from '../report.ts';

export const customersReport = report<StoredCustomer>({
  type: 'customers',
  label: 'Clientes',
  description: 'Clientes com compras e saldo de fiado.',
  fileName: 'clientes',
  usesPeriod: false,
  // Takes no period, in line with `usesPeriod: false`: the file shows the customers as they are
  // now.
  rows: ({ db, storeId }) =>
    customers.each(db, { companyId: storeId, isListed: true }, { order: 'name' }),
  columns: [
    text('Cliente', ({ name }) => name, { width: 28 }),
    text('Telefone', ({ phone }) => formatPhone(phone)),
    text('E-mail', ({ email }) => email, { width: 26 }),
    text('CPF/CNPJ', ({ document }) => formatTaxId(document), { inSheetsOnly: true }),
    text('Aniversário', ({ birthDate }) => birthDate && formatDayMonth(birthDate), {
      width: 11,
      inSheetsOnly: true,
    }),
    day('Nascimento', bornOn, { inSheetsOnly: true }),
    text('CEP', ({ zipCode }) => formatCep(zipCode), { width: 10, inSheetsOnly: true }),
    text('Endereço', addressOf, { width: 34, inSheetsOnly: true }),
    text('Bairro', ({ district }) => district, { inSheetsOnly: true }),
    text('Cidade', ({ city }) => city),
    text('UF', ({ state }) => state, { width: 5 }),
    quantity('Compras', ({ ordersCount }) => ordersCount),
    money('Total comprado', ({ totalSpentCents }) => totalSpentCents, {
      width: 14,
      isSummed: true,
    }),
    moment('Última compra', ({ lastPurchaseAt }) => lastPurchaseAt),
    // A negative balance is what the customer owes the store.
    money('Saldo de fiado', ({ balanceCents }) => balanceCents, { width: 14, isSummed: 'debts' }),
    money('Limite de fiado', ({ creditLimitCents }) => creditLimitCents, {
      width: 14,
      inSheetsOnly: true,
    }),
    text('Aceita novidades', ({ marketingConsent }) => (marketingConsent ? 'Sim' : 'Não'), {
      inSheetsOnly: true,
    }),
    text('Etiquetas', ({ tags }) => tags.join(', '), { inSheetsOnly: true }),
    text('Observações', ({ notes }) => notes, { width: 30, inSheetsOnly: true }),
    moment('Cadastro', ({ createdAt }) => createdAt, { inSheetsOnly: true }),
  ],
});

/** Returns the date of birth. Null: unknown, or only its day and month are known. */
function bornOn({ birthDate }: StoredCustomer): string | null {
  // The year `placeholderBirthYear` marks a birthday without a known year. Such a date gives null
  // here, while the column "Aniversário" still shows its day and month. Without a birth date, the
  // condition is undefined, and `birthDate` itself is returned as null.
  return birthDate?.startsWith(`${placeholderBirthYear}-`) ? null : birthDate;
}

/**
 * "Rua A", "12" and "Fundos" become "Rua A, 12, Fundos". If the result is an empty text, `cellOf`
 * turns it into an empty cell.
 */
function addressOf({ street, number, complement }: StoredCustomer): string {
  return joined(', ', [street, number, complement]);
}

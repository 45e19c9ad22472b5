import { randomUUID } from 'node:crypto';
import {
  addDays,
  addMonths,
  type DayKey,
  type EntryType,
  monthOf,
  noonInZone,
  type PaymentMethodType,
  shiftMonth,
} from '@torvi/contracts';
import type { Db } from '../database/database.ts';
import { type BuiltInCategory, builtInCategory } from '../finance/categories.ts';
import { entries, plainEntry } from '../finance/entries.ts';
import { recurrences } from '../finance/recurrences/recurrences.ts';
import { stores } from '../stores/stores.ts';
import { today } from './moments.ts';

interface Bill {
  description: string;
  /**
   * Amounts in cents for successive months, such as higher ones for electricity in summer. After the last amount, the
   * first one is used again.
   */
  amounts: readonly [number, ...number[]];
  /** Due date: a day of the month, or a number of days from today for bills that must always be overdue or due soon. */
  due: { day: number } | { inDays: number };
  category?: BuiltInCategory;
  type?: EntryType;
  counterparty?: string;
  method?: PaymentMethodType;
  /** Whether a recurring expense creates these bills. */
  isFixed?: true;
  /** Whether this month's bill is still unpaid after its due date. */
  isLate?: true;
  /** Whether the bill occurs once instead of every month. */
  isSingle?: true;
  /** Instalments of a loan: `now` is the number of the one that is due this month, `of` the number of all. */
  loan?: { now: number; of: number };
}

const bills: readonly Bill[] = [
  {
    description: 'Aluguel da loja',
    amounts: [2_800_00],
    due: { day: 5 },
    category: 'rent',
    counterparty: 'Imobiliária Bela Vista',
    method: 'boleto',
    isFixed: true,
  },
  {
    description: 'Salário da equipe de vendas',
    amounts: [3_640_00],
    due: { day: 5 },
    category: 'salaries',
    method: 'pix',
    isFixed: true,
  },
  {
    description: 'Encargos da folha (FGTS e INSS)',
    amounts: [698_40],
    due: { day: 20 },
    category: 'salaries',
    method: 'boleto',
  },
  {
    description: 'Simples Nacional (DAS)',
    amounts: [812_35, 768_90, 845_10],
    due: { day: 20 },
    category: 'taxes',
    method: 'boleto',
  },
  {
    description: 'Contador',
    amounts: [380_00],
    due: { day: 10 },
    category: 'otherExpenses',
    counterparty: 'Marques Contabilidade',
    method: 'pix',
  },
  {
    description: 'Energia elétrica da loja',
    amounts: [486_30, 512_75, 447_20],
    due: { inDays: -4 },
    category: 'utilities',
    method: 'boleto',
    isLate: true,
  },
  {
    description: 'Internet e telefone',
    amounts: [189_90],
    due: { inDays: 0 },
    category: 'utilities',
    method: 'boleto',
  },
  {
    description: 'Sacolas e papel de seda',
    amounts: [327_50, 298_00, 351_00],
    due: { inDays: 6 },
    category: 'packaging',
    counterparty: 'Embala Bem',
    method: 'pix',
  },
  {
    description: 'Anúncios nas redes sociais',
    amounts: [300_00],
    due: { inDays: 9 },
    category: 'marketing',
    method: 'credit_card',
  },
  {
    description: 'Empréstimo da reforma',
    amounts: [940_00],
    due: { inDays: 2 },
    category: 'bankFees',
    counterparty: 'Banco do Bairro',
    method: 'boleto',
    loan: { now: 7, of: 24 },
  },
  {
    description: 'Motoboy da semana',
    amounts: [160_00],
    due: { inDays: -2 },
    counterparty: 'Edson',
    method: 'cash',
    isSingle: true,
  },
  {
    description: 'Conserto do ar-condicionado',
    amounts: [420_00],
    due: { inDays: -9 },
    counterparty: 'Clima Frio Serviços',
    isLate: true,
    isSingle: true,
  },
  {
    description: 'Bainhas para a academia vizinha',
    amounts: [180_00],
    due: { inDays: -3 },
    type: 'income',
    category: 'services',
    counterparty: 'Academia Raiz',
    method: 'pix',
    isSingle: true,
  },
  {
    description: 'Uniformes da equipe de corrida',
    amounts: [349_80],
    due: { inDays: 0 },
    type: 'income',
    category: 'services',
    counterparty: 'Academia Raiz',
    isSingle: true,
  },
  {
    description: 'Camisetas do torneio',
    amounts: [640_00],
    due: { inDays: -6 },
    type: 'income',
    category: 'services',
    counterparty: 'Estúdio Leve',
    isLate: true,
    isSingle: true,
  },
];

/** Months that have bills, relative to the current one. */
const months = [-3, -2, -1, 0, 1, 2];

export function addBills(db: Db, companyId: string, accountId: string) {
  const zone = stores.get(db, companyId)?.timezone;
  for (const bill of bills) {
    const terms = {
      companyId,
      type: bill.type ?? 'expense',
      description: bill.description,
      categoryId: bill.category ? builtInCategory(db, companyId, bill.category).id : null,
      counterparty: bill.counterparty ?? null,
      accountId,
    };
    const groupId = bill.loan ? randomUUID() : null;
    const recurrenceId = bill.isFixed ? randomUUID() : null;
    const billed: string[] = [];
    for (const month of bill.isSingle ? [0] : months) {
      const { amounts, loan } = bill;
      const dueDate = dueOf(bill.due, month);
      const isPaid = dueDate < today() && !(bill.isLate && month === 0);
      billed.push(monthOf(dueDate));
      entries.put(db, {
        ...plainEntry,
        ...terms,
        id: randomUUID(),
        amountCents: amounts[(month + 3) % amounts.length] ?? amounts[0],
        dueDate,
        paymentMethod: bill.method ?? null,
        ...(recurrenceId && { origin: 'recurrence', recurrenceId, occurrence: monthOf(dueDate) }),
        groupId,
        installment: loan ? loan.now + month : null,
        installments: loan?.of ?? null,
        createdAt: noonInZone(addMonths(today(), -3), zone),
        ...(isPaid && { status: 'paid', paidAt: noonInZone(dueDate, zone), paidOn: dueDate }),
      });
    }
    if (!recurrenceId) continue;
    const startDate = dueOf(bill.due, months[0] ?? 0);
    recurrences.put(db, {
      ...terms,
      id: recurrenceId,
      amountCents: bill.amounts[0],
      supplierId: null,
      notes: null,
      frequency: 'monthly',
      dayOfMonth: Number(startDate.slice(8)),
      startDate,
      endDate: null,
      isActive: true,
      billsFrom: startDate,
      billed,
    });
  }
}

function dueOf(due: Bill['due'], month: number): DayKey {
  if ('inDays' in due) return addMonths(addDays(today(), due.inDays), month);
  const dueMonth = shiftMonth(monthOf(today()), month);
  return `${dueMonth}-${String(due.day).padStart(2, '0')}`;
}

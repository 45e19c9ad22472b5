/*
 * Checks the texts and rules behind the account rows and the receiver selects with plain objects,
 * without rendering anything. Most cases combine several problems in one account, because the
 * order in which the functions check them decides what the store reads.
 */
import { type OnlinePaymentSettings, type PaymentGateway, readSettings } from '@torvi/contracts';
import { expect, test } from 'vitest';
import { accountStatus, formatMinutes } from './accountTexts.ts';
import { isEnabledWithoutReceiver, receiversOf, receiverWarnings } from './receivers.ts';

/**
 * Holds just the fields that the tested functions read, hence the cast. A function that starts to
 * read another field gets undefined here.
 */
const account = (changes: Partial<PaymentGateway> = {}) =>
  ({
    provider: 'mercadopago',
    environment: 'production',
    simulated: false,
    isActive: true,
    methods: ['pix', 'credit_card'],
    lastError: null,
    ...changes,
  }) as PaymentGateway;

/**
 * Starts from the defaults for empty settings. The last test relies on them having no receiver for
 * any method.
 */
const online = (changes: Partial<OnlinePaymentSettings>) => ({
  ...readSettings({}).payment.online,
  ...changes,
});

test('the state of an account is the one that matters most', () => {
  // Each case drops the problem that won in the case before it, so the expected list mirrors the
  // order of the checks in `accountStatus`.
  const broken = { lastError: 'Chave recusada', environment: 'sandbox' } as const;
  const states = [
    account({ ...broken, simulated: true, isActive: false }),
    account({ ...broken, isActive: false }),
    account(broken),
    account({ environment: 'sandbox' }),
    account(),
  ].map((each) => accountStatus(each).label);
  expect(states).toEqual([
    'Simulador (teste)',
    'Pausado',
    'Com erro',
    'Modo de teste',
    'Conectado',
  ]);
});

test('lengths of time are told in their largest whole unit', () => {
  // 90 minutes are 1.5 hours and therefore stay in minutes, while 1,440 would also be 24 whole
  // hours, but days are tried first.
  expect([30, 60, 90, 720, 1_440, 2_880].map(formatMinutes)).toEqual([
    '30 minutos',
    '1 hora',
    '90 minutos',
    '12 horas',
    '1 dia',
    '2 dias',
  ]);
});

test('a method can only go to an account that receives it', () => {
  const paused = account({ isActive: false });
  expect(receiversOf('pix', [paused], 'mercadopago')).toEqual([
    { provider: 'mercadopago', label: 'Mercado Pago (pausado)', disabled: false },
  ]);
  // The account is paused and doesn't take boleto, and the label names the latter. Asaas has no
  // account, so it is appended as a disabled option.
  expect(receiversOf('boleto', [paused], 'asaas')).toEqual([
    { provider: 'mercadopago', label: 'Mercado Pago (forma desligada)', disabled: true },
    { provider: 'asaas', label: 'Asaas (não conectado)', disabled: true },
  ]);
});

test('the shop is told why a method is not offered although somebody receives it', () => {
  const chosen = online({
    enabled: true,
    pixProvider: 'asaas',
    cardProvider: 'mercadopago',
    boletoProvider: 'mercadopago',
  });
  // The card has no warning, because its account is active and takes `credit_card`.
  expect(receiverWarnings(chosen, [account()])).toEqual([
    'Pix: a conta escolhida não está conectada.',
    'Boleto: a forma está desligada na conta Mercado Pago.',
  ]);
  // For warnings a paused account comes before a method that is switched off, so the reason for
  // boleto changes.
  expect(receiverWarnings(chosen, [account({ isActive: false })])).toEqual([
    'Pix: a conta escolhida não está conectada.',
    'Cartão de crédito: Mercado Pago está pausado, então a forma não aparece no site.',
    'Boleto: Mercado Pago está pausado, então a forma não aparece no site.',
  ]);
  // Only the settings count here: Pix has a receiver selected, even though that account isn't
  // connected.
  expect(isEnabledWithoutReceiver(chosen)).toBe(false);
  expect(isEnabledWithoutReceiver(online({ enabled: true }))).toBe(true);
  expect(isEnabledWithoutReceiver(online({ enabled: false }))).toBe(false);
});

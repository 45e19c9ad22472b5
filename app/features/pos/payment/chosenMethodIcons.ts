import type { PaymentMethodType } from '@torvi/contracts';
import type { IconComponent } from '#core/money/icons.ts';
import Bank from '~icons/ph/bank-fill';
import Barcode from '~icons/ph/barcode-fill';
import CreditCard from '~icons/ph/credit-card-fill';
import Money from '~icons/ph/money-fill';
import Notebook from '~icons/ph/notebook-fill';
import Pix from '~icons/ph/pix-logo-fill';
import Ticket from '~icons/ph/ticket-fill';
import Wallet from '~icons/ph/wallet-fill';

/** Filled versions of `paymentMethodIcons`, for the chosen method. */
export const chosenMethodIcons: Readonly<Record<PaymentMethodType, IconComponent>> = {
  cash: Money,
  credit_card: CreditCard,
  debit_card: CreditCard,
  pix: Pix,
  store_credit: Notebook,
  voucher: Ticket,
  bank_transfer: Bank,
  boleto: Barcode,
  other: Wallet,
};

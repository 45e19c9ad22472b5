import type { OrderSource, PaymentMethodType } from '@torvi/contracts';
import type { ComponentType, SVGProps } from 'react';
import Bank from '~icons/ph/bank';
import Barcode from '~icons/ph/barcode';
import Code from '~icons/ph/code';
import CreditCard from '~icons/ph/credit-card';
import Globe from '~icons/ph/globe';
import Money from '~icons/ph/money';
import Notebook from '~icons/ph/notebook';
import Pencil from '~icons/ph/pencil-simple';
import Pix from '~icons/ph/pix-logo';
import Storefront from '~icons/ph/storefront';
import Ticket from '~icons/ph/ticket';
import Wallet from '~icons/ph/wallet';

export type IconComponent = ComponentType<SVGProps<SVGSVGElement>>;

export const paymentMethodIcons: Readonly<Record<PaymentMethodType, IconComponent>> = {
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

export const orderSourceIcons: Readonly<Record<OrderSource, IconComponent>> = {
  catalog: Globe,
  pos: Storefront,
  manual: Pencil,
  api: Code,
};

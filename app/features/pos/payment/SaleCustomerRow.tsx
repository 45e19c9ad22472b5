import { Avatar, Button } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import User from '~icons/ph/user';
import type { CartCustomer } from '../cart/sale.ts';
import type { PaymentMode } from './paymentMode.ts';

interface SaleCustomerRowProps {
  customer: CartCustomer | null;
  mode: PaymentMode;
  onChange: () => void;
}

export function SaleCustomerRow({ customer, mode, onChange }: SaleCustomerRowProps) {
  const { requireCustomer } = useMe().company.settings.sales;
  const isMissing = mode === 'venda' && requireCustomer && !customer;
  return (
    <section className="flex items-center gap-3 px-4 py-3">
      {customer ? (
        <Avatar name={customer.name} />
      ) : (
        <span className="grid size-10 shrink-0 place-items-center rounded-full bg-surface-2 text-ink-3">
          <User aria-hidden="true" className="size-5" />
        </span>
      )}
      <div className="min-w-0 grow">
        <h2 className="text-caption text-ink-3">Cliente</h2>
        <p className="cut font-medium">{customer?.name ?? 'Não informada'}</p>
        {isMissing && (
          <p className="text-caption font-medium text-warning">
            Esta loja pede cliente em toda venda.
          </p>
        )}
      </div>
      <Button
        variant="outline"
        size="sm"
        aria-label={customer ? `Trocar cliente: ${customer.name}` : 'Adicionar cliente'}
        onClick={onChange}
      >
        {customer ? 'Trocar' : 'Adicionar'}
      </Button>
    </section>
  );
}

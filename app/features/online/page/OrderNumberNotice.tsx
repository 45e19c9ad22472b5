/*
 * Compares the catalogue's settings with the company in the session, and shows either a warning
 * that links to the store's data or nothing.
 */
import type { CatalogSettings } from '@torvi/contracts';
import { buttonClasses, Notice } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';
import { useMe } from '#core/session/AuthProvider.tsx';

/** Warns that nobody receives the orders if neither the catalogue nor the store has a WhatsApp number. */
export function OrderNumberNotice({ catalog }: { catalog: CatalogSettings }) {
  const { company } = useMe();
  // Either number is enough. Null and '' both count as missing, so '' in the catalogue and
  // '11977776666' in the store shows no warning.
  if (!catalog.allowOrders || catalog.whatsapp || company.whatsapp) return null;
  return (
    <Notice
      tone="warning"
      title="Falta o WhatsApp que recebe os pedidos"
      action={
        <Link
          to={paths.catalogSection('dados-da-loja')}
          className={buttonClasses({ variant: 'outline', size: 'sm' })}
        >
          Abrir Dados da loja
        </Link>
      }
    >
      O catálogo aceita pedidos, mas a loja ainda não tem um número de WhatsApp para recebê-los.
    </Notice>
  );
}

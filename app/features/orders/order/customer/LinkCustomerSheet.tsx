/*
 * Lets the user find a customer by typing and hands the chosen one to the parent. The typed text
 * is trimmed and delayed before it drives the search, the result count announcement and the
 * registration link. The parent owns both the open state and the saving, so picking a customer
 * doesn't close the sheet by itself.
 */
import { type Customer, formatPhone } from '@torvi/contracts';
import {
  Avatar,
  ListGroup,
  ListItem,
  ListSkeleton,
  SearchInput,
  Sheet,
  useDebouncedValue,
} from '@torvi/ui';
import { useState } from 'react';
import { startFromSearch } from '#core/customers/search.ts';
import { useCustomerSearch } from '#core/customers/useCustomerSearch.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { TextLink } from '#core/navigation/TextLink.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';

interface LinkCustomerSheetProps {
  open: boolean;
  onOpenChange: (open: boolean) => void;
  /**
   * Receives the whole customer, not just the id. The parent saves the link and closes the sheet.
   */
  onPick: (customer: Customer) => void;
  title?: string | undefined;
  /** True while the chosen customer is being saved. */
  loading: boolean;
}

/**
 * Kept outside the component so that each render passes the same object to the search.
 */
const newest = { sort: 'recent', pageSize: 20 } as const;

/** Searches for a customer to link to an order or another record. */
export function LinkCustomerSheet({
  open,
  onOpenChange,
  onPick,
  title = 'Vincular cliente',
  loading,
}: LinkCustomerSheetProps) {
  const [typed, setTyped] = useState('');
  // Trimming comes before the delay, so a space typed at the end doesn't change the search text.
  // The text follows 250 ms after the last change.
  const text = useDebouncedValue(typed.trim(), 250);
  // The search is enabled only while the sheet is open.
  const found = useCustomerSearch(text, { enabled: open, first: newest });
  useAnnounceResultCount(text, found.data?.total, found.data?.isSimilar);
  // Carries what was typed over to the registration form, so that the user needn't enter it again.
  const { name, phone } = startFromSearch(text);
  const registerLink = (
    <TextLink to={withQuery(paths.newCustomer, { nome: name, telefone: phone })}>
      Cadastrar
    </TextLink>
  );
  return (
    <Sheet open={open} onOpenChange={onOpenChange} size="sm" title={title}>
      <div className="grid grid-cols-1 gap-3">
        <SearchInput
          value={typed}
          onChange={setTyped}
          placeholder="Nome, telefone ou CPF"
          autoFocus
        />
        <ReadList
          list={found}
          what="os clientes"
          skeleton={<ListSkeleton rows={4} />}
          empty={
            <p className="py-4 text-center text-ink-2">Nenhum cliente encontrado. {registerLink}</p>
          }
          similarActions={registerLink}
        >
          {(customers) => (
            <ListGroup inset>
              {customers.map((customer) => (
                <ListItem
                  key={customer.id}
                  leading={<Avatar name={customer.name} size={36} />}
                  title={customer.name}
                  subtitle={contactOf(customer)}
                  disabled={loading}
                  onClick={() => onPick(customer)}
                />
              ))}
            </ListGroup>
          )}
        </ReadList>
      </div>
    </Sheet>
  );
}

/**
 * Prefers the phone to the email, as the customer card does.
 */
function contactOf({ phone, email }: Customer): string {
  return phone ? formatPhone(phone) : (email ?? 'Sem telefone');
}

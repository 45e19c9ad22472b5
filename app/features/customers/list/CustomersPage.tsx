import {
  type Customer,
  type CustomerListFilter,
  countLabel,
  formatInteger,
  localDayKey,
} from '@torvi/contracts';
import {
  BottomBar,
  BottomSpacer,
  Button,
  EmptyState,
  IlloAddressBook,
  lateSheet,
  PagePills,
  SearchInput,
  Select,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useNow } from '#core/browser/useNow.ts';
import { startFromSearch } from '#core/customers/search.ts';
import { paths, withQuery } from '#core/navigation/paths.ts';
import { useQueryParams } from '#core/navigation/useQueryParams.ts';
import { useSearchText } from '#core/navigation/useSearchText.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageScaffold } from '#core/page/PageScaffold.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { useMe } from '#core/session/AuthProvider.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import AddressBook from '~icons/ph/address-book';
import MagnifyingGlass from '~icons/ph/magnifying-glass';
import Plus from '~icons/ph/plus-bold';
import SortAscending from '~icons/ph/sort-ascending';
import { useCustomerCount, useCustomerList } from '../api/customers.ts';
import { Birthdays } from './Birthdays.tsx';
import { CustomerList, CustomerTable } from './CustomerRows.tsx';
import { customerFilters, customerSorts, readCustomerFilters } from './customerFilters.ts';
import { SearchAllButton } from './SearchAllButton.tsx';

const ContactImportSheet = lateSheet(
  async () => (await import('../import/ContactImportSheet.tsx')).ContactImportSheet,
);

export function CustomersPage() {
  const isDesktop = useIsDesktop();
  const navigate = useNavigate();
  const mayManage = usePermission('customers.manage');
  const [params, change] = useQueryParams();
  const { filter } = readCustomerFilters(params);
  const { data: count } = useCustomerCount();
  const isNew = count === 0;

  const [isImporting, setImporting] = useState(mayManage && params.get('importar') === '1');
  function showImport(open: boolean) {
    setImporting(open);
    if (!open && params.has('importar')) change({ importar: null });
  }
  const importButton = (
    <Button
      variant="outline"
      size="lg"
      className="grow max-lg:px-2"
      onClick={() => showImport(true)}
    >
      Importar contatos
    </Button>
  );
  const newButton = (
    <Button
      size="lg"
      className="grow max-lg:px-2"
      leftIcon={<Plus />}
      onClick={() => navigate(paths.newCustomer)}
    >
      Novo cliente
    </Button>
  );

  return (
    <PageScaffold
      title={count ? `Clientes (${formatInteger(count)})` : 'Clientes'}
      width="xl"
      bleed
      actions={
        mayManage &&
        !isNew && (
          <>
            <HeaderAction
              label="Importar contatos"
              icon={<AddressBook />}
              onClick={() => showImport(true)}
            />
            {isDesktop && (
              <HeaderAction
                showLabel
                label="Novo cliente"
                icon={<Plus />}
                onClick={() => navigate(paths.newCustomer)}
              />
            )}
          </>
        )
      }
      header={
        !isNew && (
          <PagePills
            aria-label="Filtro"
            value={filter}
            items={customerFilters}
            // Resets the sort order, since each filter has its own default.
            onChange={(next) => change({ filtro: next === 'all' ? null : next, ordem: null })}
          />
        )
      }
    >
      {isNew ? (
        <NoCustomersYet
          actions={
            isDesktop &&
            mayManage && (
              <>
                {importButton}
                {newButton}
              </>
            )
          }
        />
      ) : (
        <Customers />
      )}
      {!isDesktop && mayManage && (
        <>
          <BottomSpacer />
          <BottomBar>
            {isNew && importButton}
            {newButton}
          </BottomBar>
        </>
      )}
      {mayManage && <ContactImportSheet open={isImporting} onOpenChange={showImport} />}
    </PageScaffold>
  );
}

function NoCustomersYet({ actions }: { actions: React.ReactNode }) {
  return (
    <EmptyState
      illustration={<IlloAddressBook />}
      title="Nenhum cliente por aqui"
      description={
        <>
          Você ainda não tem clientes cadastrados. Crie o primeiro ou importe da agenda do celular.
          <span className="mt-3 block text-label">
            Com os clientes cadastrados você anota o fiado sem caderninho, manda o extrato pelo
            WhatsApp e lembra dos aniversários.
          </span>
        </>
      }
      actions={actions}
    />
  );
}

function Customers() {
  const isDesktop = useIsDesktop();
  const { timezone } = useMe().company;
  const now = useNow(60_000);
  const [params, change] = useQueryParams();
  const { filter, sort } = readCustomerFilters(params);
  const { text, setText, search } = useSearchText();
  const isBirthdays = filter === 'birthdays_month';
  const list = useCustomerList({ q: search, filter, sort }, !isBirthdays);

  // In the list of debtors, the link opens the customer's account tab.
  const pathOf = ({ id, balanceCents }: Customer) =>
    withQuery(paths.customer(id), { aba: filter === 'debtors' && balanceCents < 0 ? 'conta' : '' });
  const Rows = isDesktop ? CustomerTable : CustomerList;

  return (
    <div className="grid grid-cols-1 gap-3 pt-3 lg:gap-4 lg:px-6 lg:py-4">
      <div className="flex items-center gap-2 max-lg:px-4">
        <SearchInput
          aria-label="Buscar clientes"
          placeholder="Buscar por nome, telefone, e-mail ou CPF"
          value={text}
          onChange={setText}
          className="min-w-0 grow lg:max-w-90"
        />
        {!isBirthdays && (
          <span className="relative shrink-0">
            <Select
              aria-label="Ordenar por"
              value={sort}
              onChange={(event) => change({ ordem: event.target.value })}
              // On phones, the text is transparent and the icon below shows instead.
              className="max-lg:w-11 max-lg:border-line-strong max-lg:bg-none max-lg:px-0 max-lg:text-transparent max-lg:*:text-ink"
            >
              {customerSorts.map(({ value, label }) => (
                <option key={value} value={value}>
                  Ordenar: {label}
                </option>
              ))}
            </Select>
            <SortAscending
              aria-hidden="true"
              className="pointer-events-none absolute inset-0 m-auto size-5 lg:hidden"
            />
          </span>
        )}
        {isDesktop && !isBirthdays && list.data && list.data.total > 0 && (
          <p className="ml-auto text-caption text-ink-2">
            {countLabel(list.data.total, 'cliente', 'clientes')}
          </p>
        )}
      </div>
      {isBirthdays ? (
        <Birthdays month={Number(localDayKey(now, timezone).slice(5, 7))} search={search} />
      ) : (
        <>
          {filter === 'debtors' && list.data && list.data.total > 0 && (
            <p className="text-label text-ink-2 max-lg:px-4">
              Toque no cliente para receber o pagamento ou enviar o extrato pelo WhatsApp. Sem
              caderninho, sem esquecer ninguém.
            </p>
          )}
          <ReadList
            bleed
            list={list}
            what="os clientes"
            empty={<NobodyFound search={search} filter={filter} />}
            similarActions={
              <>
                {filter !== 'all' && <SearchAllButton search={search} found={list.data?.total} />}
                <RegisterButton search={search} />
              </>
            }
          >
            {(customers) => <Rows customers={customers} now={now} pathOf={pathOf} />}
          </ReadList>
        </>
      )}
    </div>
  );
}

function NobodyFound({ search, filter }: { search: string; filter: CustomerListFilter }) {
  const reason =
    filter === 'debtors' ? 'Ninguém devendo no fiado.' : 'Nenhum cliente neste filtro.';
  return (
    <EmptyState
      compact
      icon={<MagnifyingGlass />}
      title="Nenhum cliente encontrado"
      description={search ? 'Confira o nome ou o número digitado.' : reason}
      actions={
        search && (
          <>
            {filter !== 'all' && <SearchAllButton search={search} />}
            <RegisterButton search={search} />
          </>
        )
      }
    />
  );
}

/** Opens the form for a new customer with the searched name or phone number. */
function RegisterButton({ search }: { search: string }) {
  const navigate = useNavigate();
  const mayManage = usePermission('customers.manage');
  const { name, phone } = startFromSearch(search);
  const registration = withQuery(paths.newCustomer, { nome: name, telefone: phone });
  if (!mayManage) return null;
  return (
    <Button variant="outline" className="max-w-full" onClick={() => navigate(registration)}>
      <span className="truncate pr-0.5">Cadastrar “{search}”</span>
    </Button>
  );
}

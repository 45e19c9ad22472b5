import { type CustomerBirthday, countLabel, formatPhone, whatsappLink } from '@torvi/contracts';
import { Badge, Card, cx, EmptyState, IconButton } from '@torvi/ui';
import { Link } from 'react-router';
import { openLink } from '#core/browser/openLink.ts';
import { isFound } from '#core/customers/search.ts';
import { paths } from '#core/navigation/paths.ts';
import { ReadList } from '#core/page/ReadList.tsx';
import { useAnnounceResultCount } from '#core/page/useAnnounceResultCount.ts';
import { useMe } from '#core/session/AuthProvider.tsx';
import WhatsappLogo from '~icons/ph/whatsapp-logo';
import { useCustomerBirthdays } from '../api/customers.ts';
import { birthdayMessage } from '../shared/customerMessages.ts';
import { monthNameOf } from '../shared/customerTexts.ts';
import { SearchAllButton } from './SearchAllButton.tsx';

interface BirthdaysProps {
  month: number;
  search: string;
}

/** Lists customers with a birthday in the given month, with a button to congratulate them on WhatsApp. */
export function Birthdays({ month, search }: BirthdaysProps) {
  const birthdays = useCustomerBirthdays(month);
  const found = birthdays.data?.filter((customer) => isFound(customer, search));
  useAnnounceResultCount(search, found?.length);
  return (
    <>
      <p className="text-label text-ink-2 max-lg:px-4">
        {`Aniversariantes de ${monthNameOf(month)}. Mande um parabéns com um mimo: cliente lembrado volta.`}
      </p>
      <ReadList
        bleed
        list={{ ...birthdays, data: found }}
        what="os aniversários"
        empty={
          search ? (
            <EmptyState
              compact
              title="Nenhum cliente encontrado"
              actions={<SearchAllButton search={search} />}
            />
          ) : (
            <EmptyState
              compact
              title={`Ninguém faz aniversário em ${monthNameOf(month)}`}
              description="Cadastre o aniversário das clientes para receber este lembrete todo mês."
            />
          )
        }
      >
        {(shown) => (
          <Card className="max-lg:rounded-none max-lg:border-x-0">
            <ul className="divide-y divide-line">
              {shown.map((customer) => (
                <BirthdayRow key={customer.id} customer={customer} />
              ))}
            </ul>
          </Card>
        )}
      </ReadList>
    </>
  );
}

function BirthdayRow({ customer }: { customer: CustomerBirthday }) {
  const { company } = useMe();
  const { id, name, phone, birthDay, isToday, age } = customer;
  const greet = () => openLink(whatsappLink(phone, birthdayMessage(name, company.name)));
  return (
    <li className={cx('flex items-center pr-2', isToday && 'bg-warning-soft')}>
      <Link
        to={paths.customer(id)}
        className="flex min-w-0 grow items-center gap-3 px-4 py-3 -outline-offset-2 hover:bg-ink/4"
      >
        <span className="grid size-11 shrink-0 place-content-center rounded-xl border border-line bg-surface text-center">
          <span className="text-micro text-ink-3">Dia</span>
          <span className="text-title/5 font-semibold tabular-nums">{birthDay}</span>
        </span>
        <span className="min-w-0">
          <span className="flex items-center gap-2">
            <span className="cut font-medium">{name}</span>
            {isToday && <Badge tone="new">Hoje</Badge>}
          </span>
          <span className="block text-caption text-ink-2">
            {phone ? formatPhone(phone) : 'Sem telefone'}
            {age ? ` · faz ${countLabel(age, 'ano', 'anos')}` : ''}
          </span>
        </span>
      </Link>
      {phone && (
        <IconButton
          aria-label={`Mandar parabéns para ${name}`}
          title="Mandar parabéns no WhatsApp"
          onClick={greet}
        >
          <WhatsappLogo />
        </IconButton>
      )}
    </li>
  );
}

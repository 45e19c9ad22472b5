/*
 * Lists the recurrences with their monthly totals and opens the form to add or edit one. One state
 * value controls the form, set by the add buttons and by the rows. Members without the manage
 * permission get the same list, but no add, generate or edit controls. `Groups` divides the loaded
 * list into running expenses, running income and the rest, and takes its totals from the running
 * ones. `GenerateButton` asks the server to create the upcoming bills at once.
 */
import { countLabel, type Recurrence, sumOf } from '@torvi/contracts';
import {
  BottomBar,
  BottomSpacer,
  Button,
  Card,
  cx,
  EmptyState,
  Highlight,
  lateSheet,
  toast,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { useMoney } from '#core/money/useMoney.ts';
import { HeaderAction } from '#core/page/HeaderAction.tsx';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { PrivacyAction } from '#core/page/PrivacyAction.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import Repeat from '~icons/ph/repeat';
import { useRecurrenceList, useRecurrenceMutations } from '../api/recurrences.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { RecurrenceRow } from './RecurrenceRow.tsx';

/**
 * The dynamic import keeps the form and what only it needs out of this page's static imports. It
 * resolves to the whole module, so the named export has to be picked from it.
 */
const RecurrenceFormSheet = lateSheet(
  async () => (await import('./RecurrenceFormSheet.tsx')).RecurrenceFormSheet,
);

/** Lists recurring expenses and income, from which the server creates entries automatically. */
export function RecurrencesPage() {
  const isDesktop = useIsDesktop();
  const mayManage = usePermission('finance.manage');
  const list = useRecurrenceList();
  // Null means closed, 'new' means an empty form, and a recurrence means editing it. With a single
  // value, the form can't be open without knowing what it's for. Rows receive the setter itself as
  // `onEdit`, and any open change from the sheet resets it to null.
  const [edited, setEdited] = useState<Recurrence | 'new' | null>(null);
  const add = () => setEdited('new');
  // Also false while the list is loading. It holds back the generate button and the phone's bottom
  // bar until there is a recurrence; with an empty list, the empty state offers its own add
  // button.
  const hasAny = (list.data?.length ?? 0) > 0;

  return (
    <FinanceLayout
      tab="recorrentes"
      width="lg"
      actions={
        <>
          <PrivacyAction />
          {mayManage && isDesktop && (
            <HeaderAction showLabel icon={<Plus />} label="Nova despesa fixa" onClick={add} />
          )}
        </>
      }
    >
      <div className="grid grid-cols-1 gap-5">
        <PageIntro
          eyebrow="Despesas e receitas fixas"
          title={
            <>
              Cadastre uma vez, o Torvi <Highlight>lança sozinho</Highlight>
            </>
          }
          description="As contas são lançadas até 45 dias à frente, sem repetir nenhuma. Dia 31 vira o último dia nos meses mais curtos."
        >
          {mayManage && hasAny && <GenerateButton />}
        </PageIntro>
        <ReadList
          list={list}
          what="as despesas fixas"
          empty={
            <Card>
              <EmptyState
                icon={<Repeat />}
                title="Nenhuma despesa fixa ainda"
                description="Aluguel, salários, internet, contador: cadastre uma vez e o Torvi lança as contas a pagar até 45 dias à frente, sem repetir nenhuma."
                actions={
                  mayManage && (
                    <Button size="lg" leftIcon={<Plus />} onClick={add}>
                      Nova despesa fixa
                    </Button>
                  )
                }
              />
            </Card>
          }
        >
          {(recurrences) => (
            <Groups recurrences={recurrences} onEdit={mayManage ? setEdited : undefined} />
          )}
        </ReadList>
      </div>
      {mayManage && !isDesktop && hasAny && (
        <div data-bars-scroll="">
          <BottomSpacer />
          <BottomBar>
            <Button block size="lg" leftIcon={<Plus />} onClick={add}>
              Nova despesa fixa
            </Button>
          </BottomBar>
        </div>
      )}
      <RecurrenceFormSheet
        open={edited !== null}
        onOpenChange={() => setEdited(null)}
        recurrence={edited === 'new' ? null : edited}
      />
    </FinanceLayout>
  );
}

/**
 * Needs no input, hence the undefined passed to `mutate`. The button shows as loading until the
 * request ends.
 */
function GenerateButton() {
  const { generate } = useRecurrenceMutations();
  function run() {
    generate.mutate(undefined, {
      // Zero is a normal result, not a failure: the bills were already there. With 3 created, the
      // title counts them and the description says where to find them.
      onSuccess: ({ generated }) => {
        const title =
          generated === 0
            ? 'Tudo em dia'
            : countLabel(generated, 'conta lançada', 'contas lançadas');
        const description =
          generated === 0
            ? 'As contas dos próximos 45 dias já estavam lançadas.'
            : 'As contas dos próximos 45 dias estão na lista de lançamentos.';
        toast.success(title, { description });
      },
    });
  }
  return (
    <Button variant="outline" loading={generate.isPending} onClick={run}>
      Gerar contas agora
    </Button>
  );
}

interface GroupsProps {
  recurrences: readonly Recurrence[];
  /** Undefined: the member has no permission to change recurrences. */
  onEdit: ((recurrence: Recurrence) => void) | undefined;
}

function Groups({ recurrences, onEdit }: GroupsProps) {
  const money = useMoney();
  // Paused and ended recurrences are left out here, and thereby out of both monthly totals and the
  // "Ativas" count.
  const running = recurrences.filter(({ isActive, ended }) => isActive && !ended);
  const of = (type: Recurrence['type']) => running.filter((each) => each.type === type);
  // Adds monthly equivalents instead of amounts, so that different frequencies can be summed. A
  // monthly rent of 300000 cents and a weekly cost with an equivalent of 20000 give 320000.
  // Formatting comes last, on the sum in cents.
  const perMonth = (type: Recurrence['type']) =>
    money(sumOf(of(type), ({ monthlyEquivalentCents }) => monthlyEquivalentCents));
  // The last group takes whatever isn't in `running`. `includes` compares by identity, which works
  // because `running` was filtered from this same array; copying the objects in between would put
  // every recurrence in the last group too.
  const groups = [
    ['Despesas fixas', of('expense')],
    ['Receitas fixas', of('income')],
    ['Pausadas e encerradas', recurrences.filter((each) => !running.includes(each))],
  ] as const;

  // Groups without members are skipped, heading included. The group name serves as React key and
  // as the section's label, so names must differ.
  return (
    <div className="grid gap-5">
      <Card>
        <dl className="grid grid-cols-2 sm:grid-cols-3 sm:divide-x sm:divide-line">
          <Figure label="Despesas fixas por mês">{perMonth('expense')}</Figure>
          <Figure label="Receitas fixas por mês" className="text-success">
            {perMonth('income')}
          </Figure>
          <Figure label="Ativas" className="max-sm:hidden">
            {String(running.length)}
          </Figure>
        </dl>
      </Card>
      {groups.map(
        ([name, members]) =>
          members.length > 0 && (
            <section key={name} aria-label={name}>
              <h3 className="mb-2 font-semibold">{name}</h3>
              <Card>
                <ul>
                  {members.map((recurrence) => (
                    <RecurrenceRow key={recurrence.id} recurrence={recurrence} onEdit={onEdit} />
                  ))}
                </ul>
              </Card>
            </section>
          ),
      )}
    </div>
  );
}

interface FigureProps {
  label: string;
  className?: string;
  children: string;
}

/**
 * Renders a term and its value, so it has to stand inside a `dl`. The value must be a string,
 * which is why the count is converted by the caller.
 */
function Figure({ label, className, children }: FigureProps) {
  return (
    <div className={cx('px-4 py-3.5 sm:px-5', className)}>
      <dt className="text-caption text-ink-2">{label}</dt>
      <dd className="font-figures text-figure-md font-semibold whitespace-nowrap tabular-nums sm:text-figure-lg">
        {children}
      </dd>
    </div>
  );
}

/*
 * Shows the finance categories grouped by entry type and lets permitted users add new ones in
 * place. The loaded list is split by type: desktop shows both lists side by side, smaller screens
 * show the one selected in a control. Each list holds its own adding state and checks the
 * permission itself, then passes the result to its rows. Creating and editing are left to the form
 * and the rows.
 */
import { countLabel, type EntryType, type FinanceCategory } from '@torvi/contracts';
import {
  Button,
  Card,
  CardHeader,
  Highlight,
  ListSkeleton,
  Notice,
  SegmentedControl,
  useIsDesktop,
} from '@torvi/ui';
import { useState } from 'react';
import { PageIntro } from '#core/page/PageIntro.tsx';
import { ReadList } from '#core/page/ReadList.tsx';
import { usePermission } from '#core/session/usePermission.ts';
import Plus from '~icons/ph/plus-bold';
import { useFinanceCategories } from '../api/categories.ts';
import { FinanceLayout } from '../shared/FinanceLayout.tsx';
import { FinanceCategoryForm } from './FinanceCategoryForm.tsx';
import { FinanceCategoryRow } from './FinanceCategoryRow.tsx';

/**
 * The heading of each list, also used as the label in the control. The Record type demands an
 * entry for every entry type.
 */
const titles: Record<EntryType, string> = { expense: 'Despesas', income: 'Receitas' };

/** Manages the categories for income and expenses, and where each counts in the income statement. */
export function FinanceCategoriesPage() {
  const list = useFinanceCategories();
  return (
    <FinanceLayout tab="categorias">
      <ReadList
        list={list}
        what="as categorias"
        skeleton={<ListSkeleton rows={6} avatar={false} />}
      >
        {(categories) => <Categories categories={categories} />}
      </ReadList>
    </FinanceLayout>
  );
}

/**
 * Receives the categories already loaded, so an empty array here really means that there are none.
 */
function Categories({ categories }: { categories: readonly FinanceCategory[] }) {
  const isDesktop = useIsDesktop();
  // Kept on desktop as well, although both lists are visible there, so the selection is still in
  // place when the window becomes narrow again.
  const [type, setType] = useState<EntryType>('expense');
  // The order is the order on screen. A further entry type would have to be added here and in the
  // control by hand, as the compiler wouldn't ask for it.
  const shown: EntryType[] = isDesktop ? ['expense', 'income'] : [type];
  // The lists are keyed by type. Switching the control therefore mounts a new list and drops a
  // form that was open for adding, so its entries can't end up under the other type.
  return (
    <div className="grid grid-cols-1 gap-4">
      <PageIntro
        eyebrow="Categorias"
        title={
          <>
            Cada real no <Highlight>lugar certo</Highlight>
          </>
        }
        description="A categoria diz para onde o dinheiro foi. A linha do DRE diz como ela entra no resultado do mês."
      />
      {!isDesktop && (
        <SegmentedControl
          aria-label="Tipo de categoria"
          value={type}
          onChange={setType}
          options={[
            { value: 'expense', label: titles.expense },
            { value: 'income', label: titles.income },
          ]}
        />
      )}
      <Notice>
        <strong className="font-semibold text-ink">
          Por que Fornecedores fica fora do resultado?{' '}
        </strong>
        Comprar mercadoria para revender não é gasto: é estoque. O custo entra no DRE quando a peça
        é vendida. Se a compra entrasse também, o mesmo custo seria contado duas vezes.
      </Notice>
      <div className="grid grid-cols-1 items-start gap-4 lg:grid-cols-2">
        {shown.map((each) => (
          <FinanceCategoryList
            key={each}
            type={each}
            categories={categories.filter((category) => category.type === each)}
          />
        ))}
      </div>
    </div>
  );
}

/**
 * Expects categories that are already filtered to the given type; the list doesn't check them
 * again.
 */
interface FinanceCategoryListProps {
  type: EntryType;
  categories: readonly FinanceCategory[];
}

function FinanceCategoryList({ type, categories }: FinanceCategoryListProps) {
  // Without this permission the "Nova" button is absent, and the rows show no controls for
  // changing a category.
  const canManage = usePermission('finance.manage');
  // While true, the form is the first item of the list and the "Nova" button is hidden, so a list
  // has at most one new category in progress. The form ends this state through onDone, whether it
  // was saved or canceled.
  const [isAdding, setAdding] = useState(false);
  // The text for an empty list also gives way to the form, so "Nenhuma categoria ainda." doesn't
  // stand below a category being written.
  return (
    <Card className="overflow-clip">
      <CardHeader
        title={titles[type]}
        subtitle={countLabel(categories.length, 'categoria', 'categorias')}
        className="pb-3"
        action={
          canManage &&
          !isAdding && (
            <Button
              size="sm"
              variant="soft"
              leftIcon={<Plus />}
              aria-label={
                type === 'income' ? 'Nova categoria de receita' : 'Nova categoria de despesa'
              }
              onClick={() => setAdding(true)}
            >
              Nova
            </Button>
          )
        }
      />
      <ul className="divide-y divide-line border-t border-line">
        {isAdding && (
          <li>
            <FinanceCategoryForm type={type} onDone={() => setAdding(false)} />
          </li>
        )}
        {categories.map((category) => (
          <FinanceCategoryRow key={category.id} category={category} canManage={canManage} />
        ))}
        {categories.length === 0 && !isAdding && (
          <li className="px-5 py-6 text-center text-ink-2">Nenhuma categoria ainda.</li>
        )}
      </ul>
    </Card>
  );
}

import { buttonClasses, EmptyState, IlloChart } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '../navigation/paths.ts';
import { PageScaffold } from './PageScaffold.tsx';

interface NoAccessProps {
  title: string;
  /** What is closed: "às estatísticas". */
  to: string;
  /** The right that opens it, as the team's page calls it. */
  right: string;
}

/** In place of a page of figures that the member may not see. */
export function NoAccess({ title, to, right }: NoAccessProps) {
  return (
    <PageScaffold title={title}>
      <EmptyState
        illustration={<IlloChart />}
        title={`Você não tem acesso ${to}`}
        description={`Peça ao responsável pela loja para liberar a permissão “${right}”.`}
        actions={
          <Link to={paths.home} className={buttonClasses({ variant: 'outline' })}>
            Voltar ao início
          </Link>
        }
      />
    </PageScaffold>
  );
}

import { Button, EmptyState } from '@torvi/ui';
import { Link } from 'react-router';
import LockKey from '~icons/ph/lock-key-fill';
import { paths } from '../navigation/paths.ts';
import { PageScaffold, type PageScaffoldProps } from './PageScaffold.tsx';

interface NoAccessProps extends Pick<PageScaffoldProps, 'title' | 'back'> {
  /** That it is closed, in the words of its area. */
  notice?: string;
  /** Whom to ask for what. */
  advice: string;
  /** Offers the way home. */
  leadsHome?: boolean;
}

/** In place of a page that the member has no right to. It keeps the page's own header. */
export const NoAccess = ({
  notice = 'Acesso restrito',
  advice,
  leadsHome,
  ...header
}: NoAccessProps) => (
  <PageScaffold {...header}>
    <EmptyState
      icon={<LockKey />}
      title={notice}
      description={advice}
      actions={
        leadsHome && (
          <Button asChild variant="outline">
            <Link to={paths.home}>Voltar ao início</Link>
          </Button>
        )
      }
    />
  </PageScaffold>
);

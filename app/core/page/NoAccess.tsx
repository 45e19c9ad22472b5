import { Button, EmptyState } from '@torvi/ui';
import { Link } from 'react-router';
import LockKey from '~icons/ph/lock-key-fill';
import { paths } from '../navigation/paths.ts';
import { PageScaffold, type PageScaffoldProps } from './PageScaffold.tsx';

interface NoAccessProps extends Pick<PageScaffoldProps, 'title' | 'back'> {
  /** Title of the message. */
  notice?: string;
  /** Text that says whom to ask for the permission. */
  advice: string;
  /** Whether there is a button to the home page. */
  leadsHome?: boolean;
}

/** Shows a message in place of a page that the user has no permission for. The page's own header stays. */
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

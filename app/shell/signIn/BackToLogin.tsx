import { buttonClasses } from '@torvi/ui';
import { Link } from 'react-router';
import { paths } from '#core/navigation/paths.ts';

export function BackToLogin() {
  return (
    <Link to={paths.login} className={`${buttonClasses({ variant: 'link' })} text-label`}>
      Voltar para o login
    </Link>
  );
}

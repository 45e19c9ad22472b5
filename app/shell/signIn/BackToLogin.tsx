import { buttonClasses } from '@torvi/ui';
import { Link } from 'react-router';

export function BackToLogin() {
  return (
    <Link to="/entrar" className={`${buttonClasses({ variant: 'link' })} text-label`}>
      Voltar para o login
    </Link>
  );
}

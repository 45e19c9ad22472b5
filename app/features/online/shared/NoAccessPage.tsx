import { NoAccess } from '#core/page/NoAccess.tsx';

export const NoAccessPage = ({ title }: { title: string }) => (
  <NoAccess
    title={title}
    notice="Você não tem acesso a esta área"
    advice="Peça ao responsável pela loja para liberar a permissão no cadastro da sua equipe."
  />
);

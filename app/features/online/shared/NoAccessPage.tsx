import { NoAccess } from '#core/page/NoAccess.tsx';

/** Tells the user that they have no permission for this page of the online store. */
export const NoAccessPage = ({ title }: { title: string }) => (
  <NoAccess
    title={title}
    notice="Você não tem acesso a esta área"
    advice="Peça ao responsável pela loja para liberar a permissão no cadastro da sua equipe."
  />
);

/*
 * Lists the team and writes the tapped member to the cart store as the seller. The store holds
 * null while the signed-in user is the seller, so the sheet translates between null and the user's
 * own id, both when it reads and when it writes. Until the team has loaded, or if loading fails,
 * the list holds just the user.
 */
import type { TeamSeller } from '@torvi/contracts';
import { Avatar, Badge, ListGroup, ListItem, Sheet } from '@torvi/ui';
import { useMe } from '#core/session/AuthProvider.tsx';
import { useTeamSellers } from '#features/team/api/sellers.ts';
import { useCartStore } from '../cart/useCartStore.ts';
import type { SheetControl } from '../shared/SheetControl.ts';

/** Lets the user choose which team member is credited with the sale. */
export function SellerSheet({ open, onOpenChange }: SheetControl) {
  const { user } = useMe();
  const sellerId = useCartStore((cart) => cart.sellerId) ?? user.id;
  const setSeller = useCartStore((cart) => cart.setSeller);
  const team = useTeamSellers(open);
  const sellers: Pick<TeamSeller, 'userId' | 'name'>[] = team.data ?? [
    { userId: user.id, name: user.name },
  ];

  function choose(userId: string) {
    // Must mirror the fallback of sellerId above: the user's own id is stored as null, and a
    // colleague's id as it is.
    setSeller(userId === user.id ? null : userId);
    onOpenChange(false);
  }

  return (
    <Sheet
      open={open}
      onOpenChange={onOpenChange}
      size="sm"
      title="Vendedor(a) da venda"
      description="Usado no ranking de vendedores e nas comissões."
    >
      <ListGroup inset>
        {sellers.map(({ userId, name }) => (
          <ListItem
            key={userId}
            leading={<Avatar name={name} size={38} />}
            title={name}
            subtitle={userId === user.id && 'Você'}
            trailing={userId === sellerId && <Badge tone="primary">Selecionado</Badge>}
            chevron={false}
            onClick={() => choose(userId)}
          />
        ))}
      </ListGroup>
      {team.isLoadingError && (
        <p className="pt-3 text-center text-label text-ink-2">
          Não foi possível carregar o resto da equipe.
        </p>
      )}
    </Sheet>
  );
}

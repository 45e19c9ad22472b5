/*
 * Shows the settings pages in groups, with the state of each group. `SettingsGroups` first removes
 * what the member can't see, then `inTwoColumns` spreads the remaining groups over two cards. Each
 * `SettingsGroup` links to its first page and, if it has several, adds a button for each.
 */
import { sumOf } from '@torvi/contracts';
import {
  Badge,
  cardClasses,
  chipClasses,
  cx,
  NewBadge,
  SectionTitle,
  StaggerItem,
  StaggerList,
} from '@torvi/ui';
import { Link } from 'react-router';
import { useMe } from '#core/session/AuthProvider.tsx';
import { type GroupStatus, settingsGroupStatus } from './groupStatus.ts';
import { HubLink } from './HubLink.tsx';
import { canSeeSettingsLink, type SettingsLinkGroup, settingsLinkGroups } from './settingsLinks.ts';

/** Shows the groups of settings that the user may open, in one column on phones and two on wider screens. */
export function SettingsGroups() {
  const { membership } = useMe();
  // Links meant only for the search are left out too. Groups left without links are dropped before
  // the columns are made, so they neither leave an empty item nor count towards the height.
  const groups = settingsLinkGroups
    .map((group) => ({
      ...group,
      links: group.links.filter((link) => !link.searchOnly && canSeeSettingsLink(link, membership)),
    }))
    .filter((group) => group.links.length > 0);

  // On phones the two cards are stacked without a gap, and the classes for `max-md` remove the
  // inner corners and one border, so that they look like a single card.
  return (
    <section className="grid grid-cols-1 gap-3">
      <SectionTitle>Tudo o que dá para ajustar</SectionTitle>
      <div className="grid grid-cols-1 md:grid-cols-2 md:gap-4">
        {inTwoColumns(groups).map((column) => (
          <StaggerList
            as="ul"
            key={column[0]?.key}
            className={cx(
              cardClasses(),
              'grid grid-cols-1 divide-y divide-line max-md:first:rounded-b-none max-md:last:rounded-t-none max-md:last:border-t-0',
            )}
          >
            {column.map((group) => (
              <StaggerItem as="li" key={group.key} className="flex flex-col *:only:grow">
                <SettingsGroup group={group} />
              </StaggerItem>
            ))}
          </StaggerList>
        ))}
      </div>
    </section>
  );
}

/**
 * Splits the groups into two columns of about the same height. A group with several pages is higher, because it also
 * shows a button for each page.
 */
function inTwoColumns(groups: readonly SettingsLinkGroup[]): SettingsLinkGroup[][] {
  // Rough heights in relation to each other, not pixels. They depend on the links that this user
  // sees, so the split can differ between users.
  const heights = groups.map((group) => (group.links.length > 1 ? 5 : 3));
  const heightOf = (count: number) => sumOf(heights.slice(0, count), Number);
  const middle = heightOf(groups.length) / 2;
  // The second column starts at the first group whose centre lies below the middle of the total
  // height. Heights of 5, 3, 3 and 5 have their middle at 8 and the first centres at 2.5, 6.5 and
  // 9.5, so the split is at index 2, with 8 on each side.
  const split = groups.findIndex(
    (_, index) => (heightOf(index) + heightOf(index + 1)) / 2 > middle,
  );
  // With two or more groups, neither column is empty: the first group's centre never lies past the
  // middle, and the last one's does. The order of the groups is kept.
  return [groups.slice(0, split), groups.slice(split)];
}

function SettingsGroup({ group }: { group: SettingsLinkGroup }) {
  const { status, summary } = settingsGroupStatus(group.key, useMe());
  // The links are already filtered, so `first` is the first page this user may open, not
  // necessarily the first of the group.
  const [first, ...others] = group.links;
  if (!first) return null;

  // With several pages, the badge for new ones moves from the title to the buttons, to show which
  // page is new. The buttons include the first page, although the row above already leads there.
  return (
    <>
      <HubLink
        to={first.to}
        icon={group.icon}
        title={
          <>
            {group.title}
            {others.length === 0 && first.isNew && <NewBadge />}
          </>
        }
        status={<StatusChip status={status} />}
        text={<span className="line-clamp-2">{summary}</span>}
      />
      {others.length > 0 && (
        <ul
          aria-label={`Telas de ${group.title}`}
          className="-mt-1 flex flex-wrap gap-x-1.5 gap-y-2.5 pr-3.5 pb-4 pl-12 sm:pl-14"
        >
          {group.links.map((link) => (
            <li key={link.key}>
              <Link
                to={link.to}
                title={link.description}
                className={cx(chipClasses(), 'touch-area hover:text-ink hover:inset-ring-control')}
              >
                {link.title}
                {link.isNew && <NewBadge />}
              </Link>
            </li>
          ))}
        </ul>
      )}
    </>
  );
}

/** Shows whether a group still needs attention. Only "Pendente" is highlighted. */
function StatusChip({ status }: Pick<GroupStatus, 'status'>) {
  if (status === 'pending') {
    return (
      <Badge tone="warning" dot className="h-5">
        Pendente
      </Badge>
    );
  }
  // Reached by every status other than "pending".
  return (
    <span className="flex items-center gap-1.5 text-caption text-ink-3 before:size-1.5 before:rounded-full before:bg-success">
      Configurado
    </span>
  );
}

import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { PathGroup } from '#ui/layout/PathGroup.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { centerRouteKey } from '../centerRouteKey.ts';
import type { DeskGroup, OperatorDesk } from '../operatorDesks.ts';
import './CenterNavigation.css';

const groups: readonly DeskGroup[] = ['moderation', 'business', 'programs', 'finance', 'controls'];

interface CenterNavigationProps {
  /** Undefined until it is known which. */
  desks: readonly OperatorDesk[] | undefined;
  /** False while nobody can say whether more is open to the person. */
  isWhole: boolean;
  /** Null for the overview. */
  current: string | null;
  /** How much waits at a desk. */
  count(desk: OperatorDesk): number;
  onOpen(desk: string | null): void;
}

/** All that the person may open, and nothing else. */
export function CenterNavigation({ desks, isWhole, current, count, onOpen }: CenterNavigationProps) {
  const { t, locale } = useTranslation('operations');
  return (
    <aside className="operator-navigation" aria-label={t('workspacesAria')}>
      <PathNav label={t('navigationAria')} next="page">
        <ScrollArea overlay>
          <PathItem icon="settings" current={current === null} onClick={() => onOpen(null)}>
            {t('overview')}
          </PathItem>
          {!desks && <Skeleton shape="line" rows={8} />}
          {groups.map(group => {
            const members = (desks ?? []).filter(desk => desk.group === group);
            if (!members.length) return null;
            return (
              <PathGroup key={group} title={t(`group.${group}`)}>
                {members.map(desk => (
                  <PathItem
                    key={centerRouteKey(desk)}
                    icon={desk.icon}
                    count={count(desk)}
                    current={centerRouteKey(desk) === current}
                    onClick={() => onOpen(centerRouteKey(desk))}
                  >
                    {desk.label(locale)}
                  </PathItem>
                ))}
              </PathGroup>
            );
          })}
        </ScrollArea>
      </PathNav>
      {/* The overview says it itself. */}
      {(isWhole || current !== null) && (
        <p className="operator-navigation-note">
          <Icon name="lock" size="xs" />
          {t(isWhole ? 'note' : 'accessPartly')}
        </p>
      )}
    </aside>
  );
}

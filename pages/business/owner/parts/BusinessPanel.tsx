import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Panel } from '#ui/layout/Sheet.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { PlaceCover } from '#ui/people/PlaceCover.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import './BusinessPanel.css';
import { openBusiness } from '../../opening/openBusiness.ts';
import type { OwnBusiness, OwnerSection, OwnerSectionKey } from '../ownerSections.ts';
import type { BusinessName } from '../workspaceService.ts';

interface BusinessPanelProps {
  chosen: BusinessName;
  businesses: readonly BusinessName[];
  /** Undefined until it is read. */
  business: OwnBusiness | undefined;
  sections: readonly OwnerSection[];
  active: OwnerSectionKey | undefined;
  /** Something is open in it, from which its own entry leads back. */
  isWithin: boolean;
}

/** Which business it is, the way to the others, and what can be done in it. */
export function BusinessPanel({ chosen, businesses, business, sections, active, isWithin }: BusinessPanelProps) {
  const { t, locale } = useTranslation('businessOwner');
  const shell = useShell();
  const { navigation } = shell;
  const { organizationId } = chosen;
  const { displayName: name = chosen.label, publicSlug } = business ?? {};

  function showPublicPage(businessSlug: string) {
    void openBusiness(shell, { businessSlug, productSlug: null, variantId: null, countryCode: null });
  }
  return (
    <Panel label={name}>
      <PlaceCover seed={organizationId} height="strip" fade />
      <ListRow
        className="business-owner-face"
        start={<PlaceMark community={{ id: organizationId, name }} size={44} />}
        title={name}
        detail={publicSlug && `@${publicSlug}`}
        end={
          businesses.length > 1 && (
            <MenuButton
              icon="chevronDown"
              size="s"
              label={t('switch')}
              items={businesses.map(one => ({
                label: one.label,
                checked: one.organizationId === organizationId,
                exclusive: true,
                onSelect: () => void navigation.open({ view: 'businessOwner', organizationId: one.organizationId }),
              }))}
            />
          )
        }
      />
      <PathNav label={t('title')} next="page">
        <ScrollArea overlay>
          {sections.map(({ key, icon, label }) => (
            <PathItem
              key={key}
              icon={icon}
              current={key === active}
              onClick={() =>
                (key !== active || isWithin) &&
                void navigation.open({ view: 'businessOwner', organizationId, section: key })
              }
            >
              {label(locale)}
            </PathItem>
          ))}
        </ScrollArea>
        {publicSlug && (
          <PathItem icon="eye" onClick={() => showPublicPage(publicSlug)}>
            {t('viewProfile')}
          </PathItem>
        )}
      </PathNav>
    </Panel>
  );
}

import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { Menu } from '#ui/layers/Menu.tsx';
import { availableMeetingLayouts, layoutNames } from '../screen/layouts.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';

/** How somebody sees the others. Nobody else sees a difference. */
export function MeetingLayoutMenu() {
  const { t } = useTranslation('meetings');
  const screen = useShell().use(meetingScreen);
  const { layout: chosen } = useStoreValue(screen);
  const layouts = useShellValue(shell => shell.use(meetingSession), availableMeetingLayouts);
  const [anchor, setAnchor] = useState<Element | null>(null);
  const label = t('layout.choose', { layout: t(layoutNames[chosen]) });
  return (
    <>
      <Button
        kind="quiet"
        size="s"
        icon="grid"
        aria-label={label}
        aria-keyshortcuts="L"
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        onClick={event => setAnchor(event.currentTarget)}
      >
        {t(layoutNames[chosen])}
        <Icon name="chevronDown" size={13} />
      </Button>
      <Menu
        anchor={anchor}
        label={label}
        items={layouts.map(layout => ({
          label: t(layoutNames[layout]),
          detail: t(`layout.help.${layout}`),
          checked: layout === chosen,
          exclusive: true,
          onSelect: () => screen.setLayout(layout),
        }))}
        onClose={() => setAnchor(null)}
      />
    </>
  );
}

import type { SettingsSection } from '#core/settings/settingsSections.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { DesktopContextMenu } from '#ui/layers/DesktopContextMenu.tsx';
import { Dialog } from '#ui/layers/Dialog.tsx';
import { BrokenDialog } from '../kernel/BrokenDialog.tsx';
import { Contained } from '../kernel/Contained.tsx';
import type { DialogProps } from '../kernel/dialogs.ts';
import type { Load } from '../kernel/feature.ts';
import { Lazy } from '../kernel/Lazy.tsx';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import { service } from '../kernel/service.ts';
import { UnframedPlace } from '../kernel/UnframedPlace.tsx';
import type { OverlayState } from './overlays.ts';

/** Provided by the settings. */
export const settingsDialog = service<Load<
  DialogProps & { section: SettingsSection; focus: OverlayState['settingsFocus'] }
> | null>('settingsDialog', null);

/** Those of `shell.overlays` that belong to nobody else. */
export function OverlayLayer() {
  const { t } = useTranslation('navigation');
  const { t: tCommon } = useTranslation('common');
  const { overlays, use } = useShell();
  const { menu, settings, settingsFocus } = useShellValue(
    shell => shell.overlays,
    ({ menu, settings, settingsFocus }) => ({ menu, settings, settingsFocus }),
  );
  const load = use(settingsDialog);
  return (
    <>
      {settings && load && (
        <Contained part="settings" broken={retry => <BrokenDialog onRetry={retry} onClose={overlays.closeSettings} />}>
          <UnframedPlace>
            <Lazy load={load} props={{ section: settings, focus: settingsFocus, onClose: overlays.closeSettings }} />
          </UnframedPlace>
        </Contained>
      )}
      {!load && (
        <Dialog
          open={settings !== null}
          size="s"
          title={t('nav.settings.label')}
          description={tCommon('socialError.unavailable')}
          onClose={overlays.closeSettings}
        />
      )}
      {menu && (
        <DesktopContextMenu
          x={menu.x}
          y={menu.y}
          ariaLabel={menu.label}
          items={menu.items}
          onClose={overlays.closeMenu}
        />
      )}
    </>
  );
}

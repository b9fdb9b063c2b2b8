import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { desktopBehaviorService } from '#shell/device/desktopBehaviorService.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { cast } from '../../setup/cast.ts';
import { Lake } from '../../setup/Lake.tsx';
import { Portrait } from '../../setup/Portrait.tsx';
import './DesktopView.css';

const titles = {
  last: 'appearance.preview.nav',
  feed: 'desktop.destinationFeed',
  messages: 'desktop.destinationMessages',
  communities: 'desktop.destinationCommunities',
} as const;

/** A screen on a desk: what opens first, and where the window goes when it is closed. */
export function DesktopView() {
  const { t } = useTranslation('firstLaunch');
  const { closeBehavior, startupDestination } = useStoreValue(desktopBehaviorService);
  const isKept = closeBehavior === 'tray';
  return (
    <div className="account-first-launch-scene account-desk">
      <div className="account-desk-screen" aria-hidden="true">
        <Lake sun={[60, 480]} boat={[430, 706, 0.8]} />
        <div className="account-desk-window">
          <header>
            <BrandMark size={16} />
            {t(titles[startupDestination])}
            <i />
            <i />
            <i />
          </header>
          {[cast.mira, cast.jonas, cast.sofia].map(member => (
            <p key={member.id}>
              <Portrait of={member} size={22} />
              <i />
            </p>
          ))}
        </div>
        {isKept && (
          <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
            <path d="M66.5 19C92 22 95 52 88.5 83" />
          </svg>
        )}
        <footer>
          <i />
          <i />
          <i />
          {isKept && <BrandMark size={16} />}
          <span>17:40</span>
        </footer>
      </div>
      <i className="account-desk-foot" />
      <p className="account-setup-pill">
        <Icon name={isKept ? 'phone' : 'startup'} size="sm" filled />
        {t(isKept ? 'desktop.closeTrayHint' : 'desktop.closeQuitHint')}
      </p>
    </div>
  );
}

import { useState } from 'react';
import { Slider } from '#ui/choices/Slider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { DesktopContextMenu } from './DesktopContextMenu.tsx';

const nothing = () => {};

function ContextMenu() {
  const [point, setPoint] = useState<{ x: number; y: number } | null>(null);
  const [volume, setVolume] = useState(80);
  return (
    <>
      <Button onClick={event => setPoint({ x: event.clientX, y: event.clientY })}>A person in the room</Button>
      {point && (
        <DesktopContextMenu
          {...point}
          ariaLabel="Noor de Vries"
          items={[
            { label: 'Open profile', icon: 'user', detail: '@noor', onSelect: nothing },
            { label: 'Mute', icon: 'micOff', onSelect: nothing },
          ]}
          onClose={() => setPoint(null)}
        >
          <div className="ui-kit-popover">
            <Button size="s" data-menu-focus>
              Wave
            </Button>
            <Slider label="Volume" value={volume} onChange={setVolume} />
          </div>
        </DesktopContextMenu>
      )}
    </>
  );
}

export const section: KitSection = { title: 'Context menu with more in it', order: 455, Sample: ContextMenu };

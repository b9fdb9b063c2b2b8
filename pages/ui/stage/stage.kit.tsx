import { Button } from '#ui/controls/Button.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { people, picture } from '#ui/kit/samples.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { Dock, DockButton } from './Dock.tsx';
import { StageTile } from './StageTile.tsx';
import './stage.kit.css';

const Stage = () => (
  <div className="ui-kit-stage">
    <div>
      <StageTile member={people.mira} status="Speaking" speaking>
        <PageImage src={picture('desk')} alt="" />
      </StageTile>
      <StageTile member={people.emre} status="Speaking" speaking reaction="👏" />
      <StageTile member={people.tomas} status="Muted" muted />
      <StageTile member={people.anya} status="Connected" hand="Raised hand" onClick={() => {}} />
      <StageTile member={people.elif} status="Connected" label="You" />
    </div>
    <Dock
      label="Room controls"
      start="24:07"
      end={
        <Button kind="danger" icon="phoneOff">
          Leave
        </Button>
      }
    >
      <DockButton icon="micOff" label="Unmute" state="off" />
      <DockButton icon="headphones" label="Deafen" />
      <DockButton icon="camera" label="Camera" />
      <DockButton icon="screen" label="Share" state="on" />
      <DockButton icon="hand" label="Hand" />
      <DockButton icon="smile" label="React" />
      <DockButton icon="userPlus" label="Invite" />
      <DockButton icon="settings" label="Settings" disabled />
    </Dock>
  </div>
);

export const section: KitSection = { title: 'People on stage', order: 640, wide: true, Sample: Stage };

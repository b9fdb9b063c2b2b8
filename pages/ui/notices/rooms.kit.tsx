import type { KitSection } from '#ui/kit/kitSection.ts';
import { EmptyRoom } from './EmptyRoom.tsx';
import type { Scene } from './SceneDrawing.tsx';

const scenes: readonly Scene[] = [
  'bench',
  'letterbox',
  'campfire',
  'calendar',
  'telescope',
  'microphone',
  'shelf',
  'lighthouse',
  'door',
];

const Rooms = () => (
  <>
    <EmptyRoom
      scene="campfire"
      title="No messages yet"
      text="Send the first message in this channel."
      verb="Say hello"
      onAct={() => {}}
    />
    <div className="ui-kit-pair">
      {scenes.map(scene => (
        <EmptyRoom key={scene} small scene={scene} title={scene} />
      ))}
    </div>
  </>
);

export const section: KitSection = { title: 'Empty rooms', order: 585, Sample: Rooms };

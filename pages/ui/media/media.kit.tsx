import type { KitSection } from '#ui/kit/kitSection.ts';
import { picture } from '#ui/kit/samples.ts';
import { FileTile } from './FileTile.tsx';
import { MediaGrid } from './MediaGrid.tsx';
import { VoicePlayer } from './VoicePlayer.tsx';
import './media.kit.css';

/** A second of silence. */
const sampleVoice = `data:audio/wav;base64,UklGRiwAAABXQVZFZm10IBAAAAABAAEAQB8AAEAfAAABAAgAZGF0YQgAAACAgICAgICAgA==`;
const nothing = () => {};
const pictures = ['desk', 'peaks', 'forest', 'harbour', 'dusk', 'city', 'code'].map(name => ({
  id: name,
  url: picture(name),
  alt: name,
  width: 400,
  height: 300,
}));

function Media() {
  return (
    <>
      <div className="ui-kit-files">
        <FileTile name="desk.png" pictureUrl={picture('desk')} removeLabel="Remove desk.png" onRemove={nothing} />
        <FileTile name="notes.pdf" removeLabel="Remove notes.pdf" onRemove={nothing} />
      </div>
      <VoicePlayer src={sampleVoice} label="Play voice message" />
      <MediaGrid items={pictures.slice(0, 1)} onOpen={nothing} />
      <MediaGrid items={pictures.slice(0, 2)} onOpen={nothing} />
      <MediaGrid items={pictures} max={6} onOpen={nothing} />
    </>
  );
}

export const section: KitSection = { title: 'Files, pictures, player', order: 560, Sample: Media };

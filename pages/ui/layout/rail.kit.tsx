/*
 * Shows a horizontal lane of seven pictures under a heading. The lane is asked to be a `ul`, which
 * is why each card is an `li`.
 */
import { Tag } from '#ui/controls/Tag.tsx';
import type { KitSection } from '#ui/kit/kitSection.ts';
import { picture } from '#ui/kit/samples.ts';
import { PageImage } from '#ui/media/PageMedia.tsx';
import { HorizontalMediaRail } from './HorizontalMediaRail.tsx';
import './rail.kit.css';

/**
 * The "7" in the tag is plain text, so it has to change along with the list of names.
 */
const Rail = () => (
  <HorizontalMediaRail
    label="Live now"
    leftLabel="Scroll left"
    rightLabel="Scroll right"
    as="ul"
    heading={
      <>
        <h3>Live now</h3>
        <Tag tone="ember" size="m">
          7 live now
        </Tag>
      </>
    }
  >
    {['dusk', 'code', 'city', 'desk', 'harbour', 'forest', 'peaks'].map(name => (
      <li key={name} className="ui-kit-rail-card">
        <PageImage src={picture(name)} alt={name} />
      </li>
    ))}
  </HorizontalMediaRail>
);

export const section: KitSection = { title: 'Lane', order: 630, wide: true, Sample: Rail };

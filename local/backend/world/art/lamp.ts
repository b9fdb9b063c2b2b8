interface LampLook {
  /** Of the shade and the foot. */
  readonly color: string;
  readonly backdrop: string;
  /** What stands around it, or how near one looks. */
  readonly view: 'alone' | 'desk' | 'joint';
}

const shadow = 'fill="#10222b" opacity=".14"';

/** A desk lamp with a dome of metal on a wooden stem, as its maker would photograph it. */
export function drawLamp({ color, backdrop, view }: LampLook): string {
  const scene = { alone, desk, joint }[view];
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 960 640">
<defs><linearGradient id="light" x1="0" y1="0" x2="0" y2="1">
<stop offset="0" stop-color="#ffe7b3" stop-opacity=".95"/><stop offset="1" stop-color="#ffe7b3" stop-opacity="0"/>
</linearGradient></defs>
<rect width="960" height="640" fill="${backdrop}"/>${scene(color)}</svg>`;
}

const lamp = (color: string) => `
<path d="M300 290 H510 L620 560 H190z" fill="url(#light)"/>
<ellipse cx="560" cy="566" rx="118" ry="14" ${shadow}/>
<rect x="470" y="534" width="180" height="26" rx="13" fill="${color}"/>
<rect x="550" y="180" width="18" height="358" fill="#b98552"/><rect x="560" y="180" width="8" height="358" fill="#9c6c3f"/>
<path d="M559 190 L405 152" stroke="#b98552" stroke-width="16" stroke-linecap="round"/>
<circle cx="559" cy="190" r="21" fill="#23343d"/><circle cx="559" cy="190" r="8" fill="#d9b36c"/>
<path d="M300 290a105 118 0 0 1 210 0z" fill="${color}"/>
<path d="M455 190a105 118 0 0 1 55 100h-34a120 130 0 0 0-21-100z" fill="#10222b" opacity=".16"/>
<rect x="292" y="284" width="226" height="14" rx="7" fill="#f6e2b6"/>
<rect x="392" y="140" width="26" height="36" rx="6" fill="#23343d"/>`;

const alone = (color: string) => `<rect y="560" width="960" height="80" fill="#10222b" opacity=".09"/>
<g transform="translate(8 -56) scale(1.1)">${lamp(color)}</g>`;

const desk = (color: string) => `<rect y="556" width="960" height="84" fill="#a8743f"/>
<rect y="556" width="960" height="10" fill="#8a5c30"/>
<rect x="640" y="70" width="230" height="270" rx="6" fill="#203746"/><circle cx="800" cy="140" r="24" fill="#f3d9a6"/>
<path d="M640 300l70-80 62 54 46-40 52 66v40H640z" fill="#152833"/><path d="M755 70v270M640 205h230" stroke="#e9e2d3" stroke-width="8"/>
<rect x="640" y="70" width="230" height="270" rx="6" fill="none" stroke="#e9e2d3" stroke-width="12"/>
<g transform="translate(-60 -2)">${lamp(color)}</g>
<g transform="translate(700 556)"><rect y="-30" width="170" height="30" rx="4" fill="#c9628d"/>
<rect x="10" y="-56" width="150" height="26" rx="4" fill="#2f7f7c"/><rect x="-4" y="-80" width="160" height="24" rx="4" fill="#e9b44c"/></g>
<g transform="translate(150 556)"><path d="M0-64h74v46a18 18 0 0 1-18 18H18a18 18 0 0 1-18-18z" fill="#f3f0e8"/>
<path d="M74-52h10a14 14 0 0 1 0 28H74" fill="none" stroke="#f3f0e8" stroke-width="9"/></g>`;

const joint = (color: string) => `<g transform="rotate(-8 480 320)">
<rect x="430" y="250" width="104" height="500" fill="#b98552"/><rect x="492" y="250" width="42" height="500" fill="#9c6c3f"/>
<path d="M482 300 L-60 150" stroke="#b98552" stroke-width="92" stroke-linecap="round"/>
<path d="M482 322 L-60 172" stroke="#9c6c3f" stroke-width="34" stroke-linecap="round"/>
<circle cx="482" cy="300" r="124" fill="${color}"/><circle cx="482" cy="300" r="124" fill="none" stroke="#10222b" stroke-opacity=".18" stroke-width="12"/>
<circle cx="482" cy="300" r="52" fill="#d9b36c"/><path d="M446 300h72" stroke="#8d6a2c" stroke-width="13" stroke-linecap="round"/></g>`;

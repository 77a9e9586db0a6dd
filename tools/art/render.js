// Turns any drawing of content/art into plain SVG and PNG.
//   node render.js FILE.svg OUT.png [--id GROUP] [--scale 2]
// Needs nothing but `npm ci` in tools/.
//
// What the drawings may say beyond SVG:
//   <use href="noto:doughnut" x y width height data-fill="#old:#new,...">   an icon, recoloured
//   <use href="FILE.svg#group">                 a group of any sheet, its own too, standing on its anchor
//   ... width height                            stretched by the group's data-slice
//   <image href="FILE.svg" data-without="ID .class">                        a whole drawing, less some groups
//   <g data-goes-on="left right">                for wide screens: its last 160 units at that side of the screen once more, mirrored
//   <text data-outline="#colour">               outline and shadow as the guide tells
//   <g data-figure="chef|LOOK" data-pose data-face data-hold="near:GROUP,far:GROUP" data-outfit data-gaze>
//                                               (held things are groups of screens/, hub/ or map1/parts.svg)
//   <g data-head="chef|LOOK" data-face>         the head alone, chin at the origin
//   <g id data-fine=".75">                      pixels for each canvas unit of this picture, if not as many as usual
const fs = require('fs');
const path = require('path');
const { DOMParser, XMLSerializer } = require('@xmldom/xmldom');
process.env.FONTCONFIG_FILE = path.join(__dirname, 'fonts.conf');       // before sharp reads it
const sharp = require('sharp');
const icons = require('@iconify-json/noto/icons.json');

const resort = require('./resort/generate.js');

const root = path.join(__dirname, '../../content/art');
const json = file => JSON.parse(fs.readFileSync(path.join(root, file), 'utf8'));
const rig = json('rig.json');
const outfits = json('hub/outfits.json').outfits;
const parse = text => new DOMParser().parseFromString(text, 'image/svg+xml').documentElement;
const make = (tag, attributes = '') => parse(`<${tag} xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink" ${attributes}/>`);
const text = node => new XMLSerializer().serializeToString(node);
const numbers = list => (list || '').split(/[\s,]+/).filter(Boolean).map(Number);
const elements = node => Array.from(node.childNodes || []).filter(child => child.nodeType === 1);
const inDefs = element => (element.tagName === 'defs' ? elements(element) : [element]);
const isShared = element => /^(defs|linearGradient|radialGradient|filter|clipPath|mask|pattern|symbol)$/.test(element.tagName);

function* walk(node) {
  for (const child of elements(node)) { yield child; yield* walk(child); }
}

const pairs = list => Object.fromEntries((list || '').toLowerCase().split(',').filter(Boolean).map(pair => pair.split(':')));
function recolour(node, colours) {
  if (!Object.keys(colours).length) return;
  for (const element of [node, ...walk(node)])
    for (const { name, value } of Array.from(element.attributes))
      if (value.includes('#') && !/href|^id$/.test(name))
        element.setAttribute(name, value.replace(/#[0-9a-f]{6}\b/gi, found => colours[found.toLowerCase()] || found));
}

// The resort's sheet is written by code and stands in no file.
function read(file) {
  const name = path.relative(root, file);
  if (name === 'resort/sprites.svg') return resort.sheet();
  if (!fs.existsSync(file)) throw new Error(`no drawing ${name}`);
  return fs.readFileSync(file, 'utf8');
}

class Picture {
  constructor() { this.sheets = new Map(); this.defs = []; this.copies = 0; }

  // A sheet is read once; its ids get a prefix, so that gradients of two sheets never meet.
  sheet(file, source) {
    if (this.sheets.has(file)) return this.sheets.get(file);
    const svg = parse(source || read(file));
    const sheet = { file, svg, tag: this.sheets.size ? `s${this.sheets.size}-` : '', groups: new Map() };
    this.sheets.set(file, sheet);
    for (const element of walk(svg)) {
      const id = element.getAttribute('id');
      if (id) sheet.groups.set(id, element);
    }
    if (sheet.tag) {
      this.rename(svg, id => sheet.tag + id);
      for (const shared of elements(svg).filter(isShared)) { this.expand(shared, sheet); this.defs.push(shared); }
    }
    return sheet;
  }

  // New ids for a node and all that is in it, and for what refers to them.
  rename(node, name) {
    const all = [node, ...walk(node)];
    const own = new Set(all.map(element => element.getAttribute('id')).filter(Boolean));
    for (const element of all)
      for (const { name: key, value } of Array.from(element.attributes)) {
        if (key === 'id') element.setAttribute(key, name(value));
        else if (/href$/.test(key) && own.has(value.slice(1))) element.setAttribute(key, '#' + name(value.slice(1)));
        else if (value.includes('url(#')) element.setAttribute(key, value.replace(/url\(#([^)]*)\)/g, (all, id) => (own.has(id) ? `url(#${name(id)})` : all)));
      }
  }

  // A copy of one group with its anchor at the origin: its own transform only places it on the sheet.
  group(sheet, id) {
    const found = sheet.groups.get(id);
    if (!found) throw new Error(`${path.relative(root, sheet.file)} has no group ${id}`);
    const copy = found.cloneNode(true);
    copy.removeAttribute('transform');
    copy.removeAttribute('display');
    this.fresh(copy);
    this.expand(copy, sheet);
    return copy;
  }

  fresh(copy) {
    const tag = `c${++this.copies}-`;
    this.rename(copy, id => tag + id);
  }

  expand(node, sheet) {
    for (const element of elements(node)) {
      const href = element.getAttribute('href') || element.getAttribute('xlink:href') || '';
      let made = null;
      if (href.startsWith('noto:')) made = this.icon(element, href.slice(5));
      else if (element.tagName === 'image' && href.endsWith('.svg')) made = this.drawing(element, path.resolve(path.dirname(sheet.file), href));
      else if (element.tagName === 'use' && href.includes('.svg#')) made = this.piece(element, href, sheet);
      else if (element.hasAttribute('data-goes-on')) made = this.wider(element, sheet);
      else if (element.hasAttribute('data-figure')) made = this.figure(element);
      else if (element.hasAttribute('data-head')) made = this.head(element);
      else if (element.hasAttribute('data-outline')) made = this.outlined(element);
      if (made) node.replaceChild(made, element);
      else this.expand(element, sheet);
    }
  }

  wrap(element, content, more = '') {
    const g = make('g');
    for (const name of ['id', 'class', 'opacity', 'filter', 'clip-path', 'style', 'display'])
      if (element.hasAttribute(name)) g.setAttribute(name, element.getAttribute(name));
    const transform = `${element.getAttribute('transform') || ''}${more}`;
    if (transform) g.setAttribute('transform', transform);
    for (const part of [].concat(content)) g.appendChild(part);
    return g;
  }

  icon(element, name) {
    const icon = icons.icons[name] || icons.icons[(icons.aliases[name] || {}).parent];
    if (!icon) throw new Error(`no icon ${name}`);
    const size = icons.width || 128;
    const content = parse(`<g xmlns="http://www.w3.org/2000/svg" xmlns:xlink="http://www.w3.org/1999/xlink">${icon.body}</g>`);
    this.fresh(content);
    recolour(content, pairs(element.getAttribute('data-fill')));
    const [x, y, width, height] = ['x', 'y', 'width', 'height'].map(key => Number(element.getAttribute(key) || (key.length > 1 ? size : 0)));
    const scale = Math.min(width / size, height / size);
    return this.wrap(element, content, ` translate(${x + (width - size * scale) / 2} ${y + (height - size * scale) / 2}) scale(${scale})`);
  }

  piece(element, href, sheet) {
    const [file, id] = href.split('#');
    const source = this.sheet(path.resolve(path.dirname(sheet.file), file));
    const original = source.groups.get(id);
    const size = numbers(original && original.getAttribute('data-size'));
    const [x, y, width, height] = ['x', 'y', 'width', 'height'].map((key, i) => Number(element.getAttribute(key) || size[i - 2] || 0));
    const stretched = size.length && (width !== size[0] || height !== size[1]);
    const made = stretched ? this.sliced(source, id, size, numbers(original.getAttribute('data-slice')), width, height) : this.group(source, id);
    recolour(made, pairs(element.getAttribute('data-fill')));
    return this.wrap(element, made, x || y ? ` translate(${x} ${y})` : '');
  }

  // Nine pieces: corners keep their size, edges stretch along, the middle both ways. Shadows reach 40 units out.
  sliced(source, id, size, slice, width, height) {
    const out = 40;
    const cuts = (length, target, low = 0, high = 0) => [[-out, -out, out + low, out + low], [low, low, length - low - high, target - low - high],
      [length - high, target - high, high + out, high + out]];
    const parts = make('g');
    for (const [sy, ty, sh, th] of cuts(size[1], height, slice[1], slice[3]))
      for (const [sx, tx, sw, tw] of cuts(size[0], width, slice[0], slice[2])) {
        if (sw <= 0 || sh <= 0 || tw <= 0 || th <= 0) continue;
        const cell = make('svg', `x="${tx}" y="${ty}" width="${tw}" height="${th}" viewBox="${sx} ${sy} ${sw} ${sh}" preserveAspectRatio="none"`);
        cell.appendChild(this.group(source, id));
        parts.appendChild(cell);
      }
    return parts;
  }

  // What stands at the edge of the screen goes on behind it.
  wider(element, sheet) {
    const sides = element.getAttribute('data-goes-on').split(' '), [screen, more] = [1280, 160];
    element.removeAttribute('data-goes-on');
    this.expand(element, sheet);
    const piece = (from, width, turn) => {
      const cell = make('svg', `x="${from}" y="0" width="${width}" height="720" viewBox="${from} 0 ${width} 720"`), copy = make('g'), around = make('g', turn && `transform="${turn}"`);
      for (const child of elements(element)) copy.appendChild(child.cloneNode(true));
      this.fresh(copy);
      cell.appendChild(copy);
      around.appendChild(cell);
      return around;
    };
    const [left, right] = ['left', 'right'].map(side => sides.includes(side));
    return this.wrap(element, [piece(left ? 0 : -more, screen + (left ? 0 : more) + (right ? 0 : more)),
      ...(left ? [piece(0, more, 'scale(-1 1)')] : []), ...(right ? [piece(screen - more, more, `translate(${2 * screen} 0) scale(-1 1)`)] : [])]);
  }

  drawing(element, file) {
    const source = this.sheet(file);
    const svg = source.svg.cloneNode(true);
    const without = new Set((element.getAttribute('data-without') || '').split(/\s+/));
    for (const part of [...walk(svg)]) {
      const id = (part.getAttribute('id') || '').slice(source.tag.length);
      const names = [id, ...(part.getAttribute('class') || '').split(' ').map(name => '.' + name)];
      if (part.parentNode && (names.some(name => name && without.has(name)) || part.tagName === 'defs')) part.parentNode.removeChild(part);
    }
    this.expand(svg, source);
    for (const name of ['x', 'y', 'width', 'height']) if (element.hasAttribute(name)) svg.setAttribute(name, element.getAttribute(name));
    return this.wrap(element, svg);
  }

  outlined(element) {
    const size = Number(element.getAttribute('font-size') || 22);
    const colour = element.getAttribute('data-outline');
    const layers = [0.07, 0, null].map(drop => {
      const copy = element.cloneNode(true);
      for (const name of ['data-outline', 'transform', 'id', 'opacity', 'class']) copy.removeAttribute(name);
      if (drop === null) return copy;
      copy.setAttribute('y', Number(element.getAttribute('y') || 0) + drop * size);
      for (const [name, value] of [['fill', colour], ['stroke', colour], ['stroke-width', size * 0.2], ['stroke-linejoin', 'round']]) copy.setAttribute(name, value);
      return copy;
    });
    return this.wrap(element, layers);
  }

  // The pieces of a figure in drawing order. `bone` is the name that poses and children use.
  pieces(name, face = 'happy', outfit) {
    const chef = name === 'chef';
    const look = chef ? { extras: [] } : rig.looks.find(one => one.name === name);
    if (!look) throw new Error(`no look ${name}`);
    const clothes = chef && outfits.find(one => one.id === Number(outfit));
    const colours = { ...(clothes && clothes.colours) };
    for (const [key, value] of Object.entries(look.colours || {})) colours[rig.keyColours[key].toLowerCase()] = value;
    const body = this.sheet(path.join(root, chef ? 'chef.svg' : 'customer.svg'));
    const faces = [body, this.sheet(path.join(root, 'screens/parts.svg'))].find(sheet => sheet.groups.has(`face-${face}`));
    if (!faces) throw new Error(`no face ${face}`);
    const hub = this.sheet(path.join(root, 'hub/parts.svg'));

    const worn = id => {
      const kind = id.split('-')[0];
      if (kind === 'garment') return id === look.garment;
      if (kind === 'head') return chef || id === look.head;
      if (kind === 'extra') return look.extras.includes(id);
      if (kind === 'hat') return !clothes || clothes.hat === 'hat';
      return kind !== 'face' && id !== 'sleeve-long';
    };
    const list = [...body.groups].filter(([id, group]) => group.hasAttribute('data-parent') && worn(id)).map(([id]) => [body, id]);
    list.push([faces, `face-${face}`]);
    if (clothes && clothes.hat !== 'hat') list.push([hub, clothes.hat]);
    if (clothes && clothes.trim) list.push([hub, clothes.trim]);
    return list.map(([sheet, id]) => {
      const group = sheet.groups.get(id);
      const sleeve = look.longSleeves && id.startsWith('arm-lower');
      return { sheet, colours: sheet === hub ? {} : colours, shape: sleeve ? 'sleeve-long' : id, bone: id.startsWith('head') ? 'head' : id,
        parent: group.getAttribute('data-parent'), attach: numbers(group.getAttribute('data-attach')), z: Number(group.getAttribute('data-z')) };
    }).sort((a, b) => a.z - b.z);
  }

  figure(element) {
    const pose = rig.poses[element.getAttribute('data-pose') || 'idle'];
    if (!pose) throw new Error(`no pose ${element.getAttribute('data-pose')}`);
    const gaze = Number(element.getAttribute('data-gaze') || pose.faceShift || 0);
    const list = this.pieces(element.getAttribute('data-figure'), element.getAttribute('data-face') || undefined, element.getAttribute('data-outfit'));
    const place = piece => {
      if (!piece) return '';
      let [x, y] = piece.attach;
      if (pose.legAttachX && piece.bone.startsWith('leg')) x = Math.sign(x) * pose.legAttachX;
      if (/^face|^extra-(glasses|shades)/.test(piece.bone)) x += gaze;
      const turn = (pose.rotate || {})[piece.bone];
      return `${place(list.find(one => one.bone === piece.parent))}translate(${x} ${y})${turn ? `rotate(${turn})` : ''}`;
    };
    const parts = list.map(piece => this.placed(piece, place(piece)));
    for (const held of (element.getAttribute('data-hold') || '').split(',').filter(Boolean)) {
      const [side, id] = held.split(':');
      const [x, y] = this.reach(place(list.find(one => one.bone === `hand-${side}`)));
      const sheet = ['screens', 'hub', 'map1'].map(folder => this.sheet(path.join(root, folder, 'parts.svg'))).find(one => one.groups.has(id));
      if (!sheet) throw new Error(`nothing to hold: ${id}`);
      parts.push(this.placed({ sheet, shape: id, colours: {} }, `translate(${x} ${y - 24})`));
    }
    return this.wrap(element, parts);
  }

  head(element) {
    const list = this.pieces(element.getAttribute('data-head'), element.getAttribute('data-face') || undefined, element.getAttribute('data-outfit'));
    return this.wrap(element, list.filter(piece => [piece.bone, piece.parent].includes('head'))
      .map(piece => this.placed(piece, piece.bone === 'head' ? '' : `translate(${piece.attach.join(' ')})`)));
  }

  placed({ sheet, shape, colours }, transform) {
    const group = this.group(sheet, shape);
    recolour(group, colours);
    const g = make('g', transform && `transform="${transform}"`);
    g.appendChild(group);
    return g;
  }

  // Where a chain of translate and rotate ends.
  reach(chain) {
    let x = 0, y = 0, angle = 0;
    for (const [, kind, values] of chain.matchAll(/(translate|rotate)\(([^)]*)\)/g)) {
      const [a, b] = numbers(values);
      if (kind === 'rotate') angle += a * Math.PI / 180;
      else { x += a * Math.cos(angle) - b * Math.sin(angle); y += a * Math.sin(angle) + b * Math.cos(angle); }
    }
    return [x, y];
  }
}

// A whole drawing as plain SVG. A source takes the place of the file.
function compose(file, source) {
  const picture = new Picture();
  const sheet = picture.sheet(path.resolve(file), source);
  picture.expand(sheet.svg, sheet);
  const defs = make('defs');
  for (const part of picture.defs.flatMap(inDefs)) defs.appendChild(part);
  sheet.svg.insertBefore(defs, sheet.svg.firstChild);
  sheet.svg.setAttribute('xmlns:xlink', 'http://www.w3.org/1999/xlink');
  return sheet.svg;
}

// The groups that the game takes from a sheet. (A map is no sheet: its layers are baked into tiles.) `at` is the anchor's place on the sheet;
// draw(left, top, width, height) gives that window around the anchor as plain SVG.
const isSheet = file => /(^|\/)(chef|customer|ui|parts|bars|panel|room|sprites|stations|dishes)\.svg$/.test(file);
function sprites(file, source) {
  const svg = compose(file, source);
  const shared = new Map(elements(svg).filter(isShared).flatMap(inDefs).map(part => [part.getAttribute('id'), text(part)]));
  const needs = (content, found = new Set()) => {
    for (const [, id] of content.matchAll(/(?:url\(|href=")#([^")]+)/g))
      if (shared.has(id) && !found.has(id)) needs(shared.get(id), found.add(id));
    return [...found].map(id => shared.get(id)).join('');
  };
  return elements(svg).filter(child => !isShared(child) && !/^(backdrop|samples|$)/.test(child.getAttribute('id') || '')).map(group => {
    const at = numbers((/^translate\(([^)]*)\)$/.exec(group.getAttribute('transform') || 'translate(0 0)') || [])[1]);
    if (at.length !== 2) throw new Error(`${file}: ${group.getAttribute('id')} may only be moved, not turned or scaled`);
    group.removeAttribute('transform');
    group.removeAttribute('display');
    const content = text(group);
    const inside = `<defs>${needs(content)}</defs>${content}`;
    const [panel, slice] = ['data-size', 'data-slice'].map(name => (group.hasAttribute(name) ? numbers(group.getAttribute(name)) : undefined));
    const fine = Number((/ data-fine="([^"]+)"/.exec(content) || [])[1]) || undefined;
    return { id: group.getAttribute('id'), at, panel, slice, fine, draw: (...window) =>
      text(make('svg', `width="${window[2]}" height="${window[3]}" viewBox="${window.join(' ')}"`)).replace(/\/>$/, `>${inside}</svg>`) };
  });
}

// A plain SVG as a picture of sharp, ready for .png() or .raw(). Draw maps in tiles: time grows with size times blurs.
const paint = (svg, scale = 1) => sharp(Buffer.from(svg), { density: 72 * scale, unlimited: true, limitInputPixels: false });
const render = (file, out, { scale } = {}) => paint(text(compose(file)), scale).png().toFile(out);

module.exports = { read, parse, make, elements, walk, numbers, text, compose, sprites, isSheet, render, paint, root, sharp };
if (require.main === module) {
  const [file, out, ...rest] = process.argv.slice(2);
  const option = name => (rest.includes(name) ? rest[rest.indexOf(name) + 1] : undefined);
  const svg = compose(file);
  const id = option('--id');
  if (id) {
    const keep = elements(svg).find(group => group.getAttribute('id') === id);
    if (!keep) throw new Error(`${file} has no group ${id}`);
    for (const other of elements(svg)) if (other !== keep && !isShared(other)) svg.removeChild(other);
  }
  paint(text(svg), Number(option('--scale') || 1)).png().toFile(out);
}

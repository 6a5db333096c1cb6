// Copies the icons that the app names from the icon set into the app, under the app's own names.
// Run it after changing the table: `npm run icons`.
import { copyFileSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';

/**
 * The key becomes the file name in the app, and the value is the path below the set's `icons`
 * folder, without `.svg`. Several keys may share one drawing: `delete`, `delete_icon` and
 * `delete_outline` each get their own copy of `outline/trash`. The end of a key counts too, since
 * `adapt` changes the drawing for `_thin` and `_white`.
 */
const ICONS: Readonly<Record<string, string>> = {
  analyze: 'outline/chart-bar',
  archive: 'outline/archive',
  attachements: 'outline/paperclip',
  back: 'outline/arrow-left',
  bell: 'outline/bell',
  card_outline: 'outline/cards',
  'chat-delivery-read': 'outline/checks',
  'chat-delivery-undelivered': 'outline/clock',
  'chat-delivery-unread': 'outline/check',
  chat: 'filled/message-circle',
  chat_outline: 'outline/message-circle',
  checkmark: 'outline/check',
  checkmark_double: 'outline/checks',
  clock: 'outline/clock',
  close: 'outline/x',
  comments: 'filled/message',
  contacts: 'filled/user',
  contacts_outline: 'outline/users',
  delete: 'outline/trash',
  delete_icon: 'outline/trash',
  delete_outline: 'outline/trash',
  disconnected: 'outline/wifi-off',
  docs_file: 'outline/file',
  docs_folder: 'outline/folder',
  docs_info: 'outline/info-circle',
  documents: 'outline/folder',
  documents_outline: 'outline/folder',
  download_icon: 'outline/download',
  dublicate: 'outline/copy',
  edit: 'outline/pencil',
  edit_pen: 'outline/pencil',
  emoji: 'outline/mood-smile',
  export: 'outline/share-2',
  export_outline: 'outline/external-link',
  file: 'outline/file',
  'form-create': 'outline/file-plus',
  'form-fill': 'outline/file-pencil',
  flag: 'filled/flag',
  flag_outline: 'outline/flag',
  form: 'outline/clipboard-text',
  form_review: 'outline/clipboard-check',
  forms_outline: 'outline/clipboard-text',
  'info-letter': 'outline/info-small',
  info: 'outline/info-circle',
  menu_dots_black: 'outline/dots',
  multiple_choice: 'outline/list-check',
  pdf: 'outline/file-type-pdf',
  photo: 'outline/camera',
  play: 'filled/player-play',
  poll: 'outline/chart-bar-popular',
  poll_outline: 'outline/chart-bar-popular',
  publish: 'outline/eye',
  publish_outline: 'outline/eye',
  question: 'outline/help',
  record: 'outline/microphone',
  search: 'outline/search',
  search_reset: 'outline/x',
  settings: 'outline/settings',
  settings_outline: 'outline/settings',
  share: 'outline/share',
  star: 'filled/star',
  star_outline: 'outline/star',
  start_outline: 'outline/home',
  stop: 'filled/player-stop',
  tick: 'outline/check',
  tick_white: 'outline/check',
  timeline_outline: 'outline/calendar-event',
  touch_white: 'outline/hand-click',
  unpublish: 'outline/eye-off',
  unpublish_outline: 'outline/eye-off',
  user_add_plain: 'outline/user-plus',
  video: 'outline/video',
  zentory_heart: 'filled/heart',
  zentory_heart_outline_thin: 'outline/heart',
};

const SET = 'node_modules/@tabler/icons';
const TARGET = 'public/assets/icons';

// Emptied first, so that an icon taken out of the table also leaves the app. Whatever was put
// there by hand goes with it. With `force`, a folder that does not exist yet is no error.
rmSync(TARGET, { recursive: true, force: true });
mkdirSync(TARGET, { recursive: true });
for (const [name, source] of Object.entries(ICONS)) {
  // A drawing that the set lacks throws here and ends the run, with the icons after it and the
  // licence not yet copied.
  const drawing = readFileSync(`${SET}/icons/${source}.svg`, 'utf8');
  writeFileSync(`${TARGET}/${name}.svg`, adapt(name, drawing));
}
// Has to be copied on each run, since the folder was emptied above.
copyFileSync(`${SET}/LICENSE`, `${TARGET}/LICENSE`);
console.log(`${Object.keys(ICONS).length} icons copied to ${TARGET}`);

/**
 * Works on the text of the SVG, and lets the end of the app's name decide what changes: `tick`
 * keeps `currentColor`, while `tick_white` has the same drawing in fixed white.
 */
function adapt(name: string, drawing: string): string {
  // The set's class names mean nothing here.
  let adapted = drawing.replace(/\s+class="[^"]*"/, '');
  // Replaces the first match alone. A drawing without exactly this width stays as it is.
  if (name.endsWith('_thin')) {
    adapted = adapted.replace('stroke-width="2"', 'stroke-width="1.25"');
  }
  // All places are replaced, because a drawing may name its colour more than once, as stroke and
  // as fill.
  if (name.endsWith('_white')) {
    adapted = adapted.replaceAll('currentColor', '#fff');
  }
  return adapted;
}

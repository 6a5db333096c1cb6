/*
 * Serves a plain list of the demo's posts over HTTP, as something to compare the app with. The
 * path `/` gives the page, and a number as path gives the posts from there on. The page's script
 * sends how many posts it has, appends what comes, and asks again when scrolled near the end, so
 * the server keeps no state of the paging. The caller receives the running server with its
 * address, and has to close it.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';

import type { DemoServer } from '../../demo/server.ts';
import { feedOf } from '../../e2e/road.ts';

const PAGE_SIZE = 20;

/**
 * An empty answer leaves `isLoading` set, which ends the loading for good.
 */
const PAGE = `<!doctype html>
    <meta name="viewport" content="width=device-width">
    <style>
      body { margin: 0 }
      main { height: 100vh; overflow: auto }
      ul { display: grid; grid-template-columns: 1fr 1fr; gap: 10px; padding: 10px; margin: 0 }
      li { height: 237px; list-style: none }
      img { width: 100%; aspect-ratio: 16 / 9 }
      h2 { margin: 0; font-size: 1rem }
    </style>
    <main><ul></ul></main>
    <script>
      const main = document.querySelector('main');
      const posts = [];
      let isLoading = false;
      async function load() {
        if (isLoading || main.scrollTop < main.scrollHeight - main.clientHeight - 350) return;
        isLoading = true;
        const page = await (await fetch('/' + posts.length)).json();
        posts.push(...page);
        document.querySelector('ul').append(...page.map(({ title, date, picture }) => {
          const item = document.createElement('li');
          const image = Object.assign(new Image(), { loading: 'lazy', src: picture });
          const heading = document.createElement('h2');
          heading.textContent = title;
          item.append(image, date, heading);
          return item;
        }));
        isLoading = !page.length;
      }
      main.addEventListener('scroll', load);
      load();
    </script>`;

/** Serves a page without a framework that loads the same posts in the same steps. */
export async function serveBareList(demo: DemoServer, baseURL: string) {
  // For `/20` these are the posts 20 to 39. The pictures need full addresses, since they come from
  // the demo server and not from this one.
  const postsFrom = (start: number) =>
    feedOf(demo, 'anna')
      .slice(start, start + PAGE_SIZE)
      .map(({ content, created_at }) => ({
        title: content.title,
        date: created_at.slice(0, 10),
        picture: new URL(content.images[0]?.url ?? '/media/logo.svg', baseURL),
      }));
  const server = createServer(({ url = '/' }, response) =>
    response.end(url === '/' ? PAGE : JSON.stringify(postsFrom(Number(url.slice(1))))),
  );
  // The port is chosen by the system, and known only after this.
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, server };
}

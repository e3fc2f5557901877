/*
 * Runs the backend inside Vite's own server, both in development and in preview, passing failed
 * requests on to Vite's error handling.
 */
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import { createBackend } from './server.ts'

export function backend(): Plugin {
  const serve = ({ middlewares, httpServer }: ViteDevServer | PreviewServer) => {
    const { handle, upgrade } = createBackend()
    middlewares.use((request, response, next) => void handle(request, response, next).catch(next))
    // httpServer is null when Vite runs in middleware mode.
    httpServer?.on('upgrade', upgrade)
  }
  return { name: 'backend', configureServer: serve, configurePreviewServer: serve }
}

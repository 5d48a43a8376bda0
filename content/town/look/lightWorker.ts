/*
 * Bakes one job in a worker thread and hands the result back without copying it.
 */
import { parentPort, workerData } from 'node:worker_threads'
import { bake } from './light'

const light = bake(workerData)
parentPort?.postMessage(light, [light.buffer as ArrayBuffer])
